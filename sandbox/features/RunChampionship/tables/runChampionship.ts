import { byPosition, table } from "../../../table";
import { boxes, heat, ranks, segments } from "../track";

/** The ranks; `team` is how many heroes the run team takes, `meter` what leads to the rank. */
export const t_RunChampionshipConfig = table({ key: "dan", rows: ranks });

/** By rank: the boxes for the places, from the first down. */
export const t_RunChampionshipReward = byPosition(boxes);

/** From 0 on. A fight leads to its mark. */
export const t_RunChampionshipFight = table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: segments.map(({ id, meter, fightId, reward }) => ({ id, meter, fightId, reward })),
});

/** Who runs where nobody else does; the computer's players of this world have faces of their own. */
export const t_RunChampionshipRobot = table({
  key: "id",
  rows: [
    { id: -1, name: "沙海行者", grade: 6, model: 1 },
    { id: -2, name: "驼铃客", grade: 4, model: 1 },
    { id: -3, name: "逐日童子", grade: 2, model: 1 },
  ],
});

export const t_ChaseHealth = table({ key: "id", rows: heat });
