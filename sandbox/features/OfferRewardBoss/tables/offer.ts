import { byTwoColumns, table } from "../../../table";
import { difficulties, rankRewards } from "../offerBossBalance";

export const t_BossReward = table({
  key: "id",
  rows: difficulties.map(({ id, fromDay, desc }) => ({ id, fromDay, desc: `，${desc}` })),
});

/** The boss's HP and attack. */
export const t_CopyBossReward = byTwoColumns(
  difficulties.flatMap(({ id, levels }) => levels.map((level) => ({ hardLv: id, ...level }))),
  "hardLv",
  "num",
);

/** For everybody who has fought. `stage`: the sum of all players' best damage today that unlocks the reward. */
export const t_BRServerReward = byTwoColumns(
  difficulties.flatMap(({ id, milestones }) =>
    milestones.map((row, i) => ({ hardLv: id, id: i + 1, ...row })),
  ),
  "hardLv",
  "id",
);

/** `rank`: the first and the last rank that get this reward. */
export const t_BRRankReward = table({ key: "id", rows: rankRewards });
