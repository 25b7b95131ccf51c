/*
 * Describes states in which the boss fight's screens can be shown, along with the chat and the
 * main window at the time of the fight. A key names a view, with a variant after the colon. Its
 * entry gives the player, the view's arguments and the steps around its opening. The longer steps
 * come from `testing`, and the clock is moved to fixed times of day because the screens depend on
 * it.
 */
import { ChatTypeI } from "#game";
import { HOUR, MINUTE } from "../../../../../tests/driver/ClientDriver";
import { skipToTimeOfDay } from "../OfferRewardBoss/testing";
import { enterBeforeOpening, enterWaitingRoom, fightDreamlandBoss, signUp } from "./testing";

/**
 * The example rewards share the type 2 and differ in code and amount.
 */
const moneyEntry = (code: number, amount: number) => ({ type: 2, code, amount });

export default {
  DreamlandEnterView: { player: "everything", before: enterBeforeOpening },
  "DreamlandEnterView:applied": { player: "everything", open: signUp },
  DreamlandWaitView: { player: "everything", open: enterWaitingRoom },
  DreamlandFightView: { player: "everything", open: fightDreamlandBoss, after: (client) => client.wait(5) },
  "ChatView:dream": {
    player: "everything",
    // The client enters at 11:20 and then skips to 12:28, two minutes before the fight, so it is
    // already running when the entrance opens.
    before: async (client) => {
      await enterBeforeOpening(client);
      await skipToTimeOfDay(client, 12 * HOUR + 28 * MINUTE);
    },
    // The message about the entrance is in the guild's channel, so the chat has to start there.
    args: () => ({ curChannel: ChatTypeI.Guild }),
  },
  "MainUIView:dream": {
    player: "everything",
    // `enterBeforeOpening` leaves the guild's window open, so the client must return home before
    // the main window can be seen.
    after: async (client) => {
      await enterBeforeOpening(client);
      await skipToTimeOfDay(client, 12 * HOUR + 28 * MINUTE);
      await client.goHome();
    },
    strip: { frames: 8, every: 0.5 },
  },
  DreamlandRankView: { player: "everything", before: enterBeforeOpening, args: () => ({ status: 4 }) },
  "DreamlandRankView:fought": {
    player: "everything",
    // The ranking is reached by playing: the fight starts at 12:30, the skip to 12:41 brings the
    // result, and its button closes it. This way the ranking has real damage to show.
    open: async (client) => {
      await fightDreamlandBoss(client);
      await skipToTimeOfDay(client, 12 * HOUR + 41 * MINUTE);
      await client.screen("DreamlandResultView");
      await client.tap("DreamlandResultView", "btn_ok");
      await client.wait(1);
    },
  },
  DreamlandRewardInfoView: { player: "everything", before: enterBeforeOpening },
  "DreamlandRewardInfoView:early": { before: (client) => client.command("Chapters", 45) },
  DreamlandResultView: {
    player: "everything",
    before: enterBeforeOpening,
    // Four groups select the page `several`. In total, code 8 comes to 5 + 7 + 4 + 4 = 20 and code
    // 9 to 5 + 7 + 5 = 17.
    args: () => ({
      isSlain: true,
      rewards: [
        { name: "首次击杀奖励", reward: [moneyEntry(8, 5), moneyEntry(9, 5)] },
        { name: "排名奖励", reward: [moneyEntry(8, 7), moneyEntry(9, 7)] },
        { name: "参与奖励", reward: [moneyEntry(8, 4), moneyEntry(9, 5)] },
        { name: "报名奖励", reward: [moneyEntry(8, 4)] },
      ],
    }),
  },
} satisfies Examples;
