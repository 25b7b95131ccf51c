/*
 * Describes how a test client reaches each guild boss window: which player it uses, what it does
 * before and after opening, and which arguments the window gets.
 */
import { RankType } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { DAY } from "../../../../../tests/visitor/Visitor";

const member = {
  player: "everything",
  /** On the second day the boxes may be opened. */
  before: async (client: Visitor) => {
    await client.comeBack(DAY);
    await client.open("GuildMainView");
  },
} as const;

const prize = [{ type: 2, code: 8, amount: 10 }];

export default {
  GuildTrialView: member,
  GuildTrialBoxView: member,
  GuildTrialHurtRankView: { ...member, args: () => ({ type: RankType.GuildCopyDamage }) },
  GuildBossFightView: { ...member, after: (client) => client.pass(6) },
  GuildTrialSucessView: {
    ...member,
    // The level is an index, so 41 is displayed as "Lv.42".
    args: () => ({ level: 41, cur: "1234567890", history: "2345678901", reward: prize }),
  },
} satisfies Examples;
