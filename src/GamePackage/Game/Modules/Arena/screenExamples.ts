/*
 * Sets up example states of the arena's windows, one per entry, keyed by the window's name plus an
 * optional variant after a colon. Each entry plays as the same player; `before` prepares the
 * server and the model, `args` goes to the window, and `after` waits, scrolls or taps until the
 * wanted picture is there. The `before` helpers build on one another: inTheFifthDan comes first,
 * and the others add to what it leaves.
 */
import { ModelManager } from "#game";
import { type ClientDriver, DAY } from "../../../../../tests/driver/ClientDriver";

const STRONG = { player: "everything" } as const;

const [TO_SETTLE, TO_FIGHT, TO_DAN] = [0, 1, 6];

const inTheFifthDan = async (client: ClientDriver) => {
  await client.command("Arena", TO_FIGHT);
  await client.command("Arena", TO_DAN, 5);
};

const afterFights = async (client: ClientDriver) => {
  await inTheFifthDan(client);
  // One win and one loss, so that both outcomes have been reported before the day passes.
  for (const result of [true, false]) {
    await client.request("Arena_StartChallenge", {});
    await client.skip(30);
    await client.request("Arena_EndChallenge", { result });
  }
  await client.comeBack(DAY);
};

/** The window that reveals a new tier doesn't open. */
const withKnownTier = async (client: ClientDriver) => {
  await inTheFifthDan(client);
  ModelManager.ArenaModel.isNew = false;
};

export default {
  ArenaView: { ...STRONG, before: withKnownTier, after: (client) => client.wait(3) },
  "ArenaView:top": {
    ...STRONG,
    before: withKnownTier,
    after: async (client) => {
      await client.wait(3);
      client.find("ArenaView", "list_rank").scrollToView(0);
      await client.wait(1);
    },
  },
  "ArenaView:settling": {
    ...STRONG,
    before: async (client) => {
      await withKnownTier(client);
      await client.command("Arena", TO_SETTLE);
      // withKnownTier cleared the flag before this command ran, so it is cleared once more in case
      // the command has set it again.
      ModelManager.ArenaModel.isNew = false;
    },
    after: (client) => client.wait(3),
  },
  ArenaTipsView: { ...STRONG, before: inTheFifthDan, after: (client) => client.wait(1) },
  ArenaTeamView: {
    ...STRONG,
    before: inTheFifthDan,
    after: (client) => client.tap("ArenaTeamView", "btn_oneKey"),
  },
  "ArenaTeamView:new": STRONG,
  ArenaFightView: {
    ...STRONG,
    before: async (client) => {
      await inTheFifthDan(client);
      const { ArenaModel: model } = ModelManager;
      model.reqSetTeamData(model.oneKeyEquipTeam());
      await client.wait(1);
    },
    // A function, since the window's arguments are the reply to a request that must wait until
    // `before` has sent the team.
    args: (client) => client.request("Arena_StartChallenge", {}),
    strip: { frames: 12, every: 2 },
  },
  ArenaDailyRewardView: { ...STRONG, before: afterFights, args: { type: 1 } },
  ArenaRewardView: { ...STRONG, args: { type: 2 } },
  ArenaRankRewardView: { ...STRONG, before: inTheFifthDan },
  "ArenaRankRewardView:season": {
    ...STRONG,
    before: inTheFifthDan,
    after: (client) => client.tap("ArenaRankRewardView", "list_tab.1"),
  },
  ArenaRecordView: { ...STRONG, before: afterFights },
  ArenaBuyItemView: STRONG,
  "ActivityInfoView:ladder": STRONG,
} satisfies Examples;
