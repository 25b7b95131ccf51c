/*
 * Describes how to bring each window of this module, and the chat and main window during the
 * event, into a state worth showing. A key is a window's name, with a variant after the colon
 * where needed. An entry names the player and the steps or arguments that lead to that state.
 */
import { ChatTypeI } from "#game";
import { HOUR, MINUTE } from "../../../../../tests/visitor/Visitor";
import { skipTo } from "../OfferRewardBoss/testing";
import { beforeDoors, fightInDream, signUp, waitInCourt } from "./testing";

const thing = (code: number, amount: number) => ({ type: 2, code, amount });

export default {
  DreamlandEnterView: { player: "everything", before: beforeDoors },
  "DreamlandEnterView:applied": { player: "everything", open: signUp },
  DreamlandWaitView: { player: "everything", open: waitInCourt },
  DreamlandFightView: { player: "everything", open: fightInDream, after: (client) => client.pass(5) },
  "ChatView:dream": {
    player: "everything",
    // The order matters: the shared preparation comes first, then the clock moves on to 12:28.
    before: async (client) => {
      await beforeDoors(client);
      await skipTo(client, 12 * HOUR + 28 * MINUTE);
    },
    args: () => ({ curChannel: ChatTypeI.Guild }),
  },
  "MainUIView:dream": {
    player: "everything",
    after: async (client) => {
      await beforeDoors(client);
      await skipTo(client, 12 * HOUR + 28 * MINUTE);
      await client.goHome();
    },
    strip: { frames: 8, every: 0.5 },
  },
  DreamlandRankView: { player: "everything", before: beforeDoors, args: () => ({ status: 4 }) },
  /** What the fighters read at the end. */
  "DreamlandRankView:fought": {
    player: "everything",
    // At 12:41 the rewards window is expected. It lies over the ranking, so it has to be confirmed
    // before the ranking is on top.
    open: async (client) => {
      await fightInDream(client);
      await skipTo(client, 12 * HOUR + 41 * MINUTE);
      await client.screen("DreamlandResultView");
      await client.tap("DreamlandResultView", "btn_ok");
      await client.pass(1);
    },
  },
  DreamlandRewardInfoView: { player: "everything", before: beforeDoors },
  "DreamlandRewardInfoView:early": { before: (client) => client.command("Chapters", 45) },
  DreamlandResultView: {
    player: "everything",
    before: beforeDoors,
    // The groups have the form and order that `Guild_GuildBossLimitKillReward` builds: kill, rank,
    // taking part, signing up. `isSlain` is true to match the kill reward.
    args: () => ({
      isSlain: true,
      rewards: [
        { name: "首次击杀奖励", reward: [thing(8, 5), thing(9, 5)] },
        { name: "排名奖励", reward: [thing(8, 7), thing(9, 7)] },
        { name: "参与奖励", reward: [thing(8, 4), thing(9, 5)] },
        { name: "报名奖励", reward: [thing(8, 4)] },
      ],
    }),
  },
} satisfies Examples;
