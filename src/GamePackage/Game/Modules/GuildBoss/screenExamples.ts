/*
 * Sets up the guild boss windows for screen examples, including the box window with no records and
 * with many. Each example starts from the same member and adds arguments or a step after opening.
 */
import { Dispatcher } from "#core";
import { ModelManager, RankType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { DAY } from "../../../../../tests/driver/ClientDriver";

const member = {
  player: "everything",
  /** The guild's boxes can only be opened from the day after joining. */
  before: async (client: ClientDriver) => {
    await client.comeBack(DAY);
    await client.open("GuildMainView");
  },
} as const;

/** As if so many times as many members had won boxes. */
function repeatBoxes(times: number) {
  const { GuildBossModel: model } = ModelManager;
  // The right side is built in full before it is assigned, so each copy is of the original list: 2
  // records and 3 times give 6, and 0 times give an empty list.
  model.boxRecordList = Array.from({ length: times }, () => model.boxRecordList).flat();
  // The box counts are kept apart from the records and have to be emptied as well.
  if (times === 0) model.boxNumDic = [];
  // Changing the model's fields tells nobody, so the event is sent by hand.
  Dispatcher.dispatchEvent("Guild_GuildGetBoxInfo");
}

const prize = [{ type: 2, code: 8, amount: 10 }];

export default {
  GuildTrialView: member,
  GuildTrialBoxView: member,
  "GuildTrialBoxView:none": { ...member, after: () => repeatBoxes(0) },
  "GuildTrialBoxView:many": { ...member, after: () => repeatBoxes(3) },
  GuildTrialHurtRankView: { ...member, args: () => ({ type: RankType.GuildCopyDamage }) },
  GuildBossFightView: { ...member, after: (client) => client.wait(6) },
  GuildTrialSucessView: {
    ...member,
    args: () => ({ level: 41, cur: "1234567890", history: "2345678901", reward: prize }),
  },
} satisfies Examples;
