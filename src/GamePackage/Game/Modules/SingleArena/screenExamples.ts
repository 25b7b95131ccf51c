/*
 * Describes how to bring the arena's screens, and some related ones, into a state worth showing.
 * An entry may prepare the game in `before`, supply `args` directly or through a function, replace
 * the opening with `open`, and go on acting in `after`. The two preparations build on each other:
 * `afterFights` starts with `firstEvening` and then plays two duels against the game's server.
 * Other entries need no preparation, because they use the fixed fighters made by `side` and
 * `party`.
 */
import { ActivityType, AppearanceType, DynamicConfigData, FightAttrType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const ATTRIBUTES = {
  finalHp: 20_000,
  finalAttack: 2000,
  finalAttackSpeed: 10_000,
  attackCoefficient: 10_000,
};

const ROBE_CODE = 45_004;

/**
 * One fighter as the fight view expects it. The number serves as side and role id and also sets
 * the hair colour: side 1 gets 109, side 2 gets 110.
 */
const side = (number: number, name: string, careerId: number, mount: number, back: number) => ({
  side: number,
  name,
  combat: "48600",
  role: { id: number, level: 31, career: { careerId } },
  attrs: Object.fromEntries(
    Object.entries({ ...ATTRIBUTES, pvpReduce: 5000 }).map(([key, value]) => {
      const id = FightAttrType[key as keyof typeof FightAttrType];
      return [id, { id, value: `${value}` }];
    }),
  ),
  useAppearance: Object.fromEntries(
    [
      [AppearanceType.Career, careerId],
      [AppearanceType.Mount, mount],
      [AppearanceType.Back, back],
      [AppearanceType.HairColor, 108 + number],
    ].map(([type, useId]) => [type, { type, useId }]),
  ),
});

const party = (number: number, name: string, careerId: number, score: number, pScore: number) => {
  // Taken from `side` so that the same person looks alike in the fight and in the result; mount
  // and back are 0 here.
  const { useAppearance, combat } = side(number, name, careerId, 0, 0);
  return {
    side: number,
    playerId: number,
    name,
    score,
    pScore,
    combat,
    model: careerId,
    miniPlayer: { useAppearance },
  };
};

const players = { 1: party(1, "云游客", 1110, 17, 917), 2: party(2, "饮火", 1210, -17, 931) };

/** The player has just unlocked the arena. */
const firstEvening = async (client: ClientDriver) => {
  await client.command("Chapters", 32);
  await client.comeBack();
  await client.stopFighting();
};

const afterFights = async (client: ClientDriver) => {
  await firstEvening(client);
  // One win and one loss, so that the history has both kinds of row. The list is requested again
  // for each duel, and its first opponent is challenged.
  for (const result of [true, false]) {
    const { challengeInfo = [] } = await client.request("SingleArena_GetChallengeList", {});
    await client.request("SingleArena_StartChallenge", { playerId: challengeInfo[0].playerId });
    await client.skip(30);
    await client.request("SingleArena_EndChallenge", { result, battleRand: [] });
  }
  await client.skip(7200);
  await client.open("ArenaMainView", { page: "SingleArenaView" });
};

export default {
  ArenaMainView: {
    before: firstEvening,
    args: { page: "SingleArenaView" },
    after: (client) => client.wait(3),
  },
  ArenaSelectBattleView: {
    before: firstEvening,
    // The server's reply is passed to the view unchanged, as its arguments.
    args: (client) => client.request("SingleArena_GetChallengeList", {}),
  },
  ArenaResultView: { args: { players, places: [30, 28], rewards: [{ type: 2, code: 13, amount: 20 }] } },
  "ArenaResultView:lost": {
    args: {
      players: {
        1: party(2, "爱睡的小剑客", 1210, -17, 12_931),
        2: party(1, "倔强的竹笋", 1110, 17, 12_917),
      },
      places: [28, 28],
      rewards: [{ type: 2, code: 13, amount: 10 }],
    },
  },
  "ArenaResultView:unheard": {
    // A function, so that the text is read from the config when the example is opened and not when
    // this module loads.
    args: () => ({
      players,
      note: DynamicConfigData.Desc.duel_unheard,
      rewards: [{ type: 2, code: 13, amount: 20 }],
    }),
  },
  SingleArenaRecordView: { before: afterFights },
  "SingleArenaRecordView:empty": { before: firstEvening },
  SingleArenaRankRewardView: { before: afterFights },
  SingleArenaBuyItemView: { before: firstEvening },
  "ActivityLimitShopView:locked": {
    before: afterFights,
    args: { activityType: ActivityType.CrossQualifyingShop },
  },
  "SkinInfoView:robe": { args: { code: ROBE_CODE } },
  "PlayerSettingView:robe": {
    // The robe has to be owned before `after` can unlock it in the settings.
    before: (client) => client.give(ROBE_CODE, 1),
    args: { index: 1 },
    async after(client) {
      await client.tap("PlayerSettingView", "arraySettingView.itemlist.3");
      await client.tap("PlayerSettingView", "arraySettingView.btn_unlock");
      await client.wait(2);
    },
  },
  "ChatView:duel": {
    before: afterFights,
    // Reaches the chat by sharing the first duel in the history, so the message is made by the
    // real share button; `afterFights` must have left a duel there.
    open: async (client) => {
      await client.open("SingleArenaRecordView");
      await client.tap("SingleArenaRecordView", "win.list_record.1.btn_share");
      await client.screen("ChatView");
      await client.tap("ChatView", "sheet.sendBtn");
      await client.wait(1);
    },
  },
  SingleArenaFightView: {
    args: () => ({
      battleInfo: { battleInfos: { 1: side(1, "云游客", 1110, 0, 0), 2: side(2, "饮火", 1210, 0, 0) } },
    }),
    strip: { frames: 12, every: 0.5 },
  },
  "SingleArenaFightView:firstEvening": {
    before: firstEvening,
    // Starts a real challenge and shows the server's reply, unlike the fixed fight above. The
    // frames lie four times as far apart as there, so the strip covers more of the duel.
    args: async (client) => {
      const { challengeInfo = [] } = await client.request("SingleArena_GetChallengeList", {});
      return client.request("SingleArena_StartChallenge", { playerId: challengeInfo[0].playerId });
    },
    strip: { frames: 12, every: 2 },
  },
} satisfies Examples;
