import { byPosition, table } from "../../../table";
import { boxes, heat, ranks, segments } from "../track";

/** `team`: size of the run team. `meter`: metres in a season that lead to this rank. */
export const t_RunChampionshipConfig = table({ key: "dan", rows: ranks });

/** For each rank, one box for each range of places in the ranking, the best first. */
export const t_RunChampionshipReward = byPosition(boxes);

/** Whoever wins the fight reaches the distance mark `meter`. */
export const t_RunChampionshipFight = table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: segments.map(({ id, meter, fightId, reward }) => ({ id, meter, fightId, reward })),
});

/** For entries of the ranking with a negative id. The sandbox sends none. */
export const t_RunChampionshipRobot = table({
  key: "id",
  rows: [
    { id: -1, name: "沙海行者", grade: 6, model: 1 },
    { id: -2, name: "驼铃客", grade: 4, model: 1 },
    { id: -3, name: "逐日童子", grade: 2, model: 1 },
  ],
});

export const t_ChaseHealth = table({ key: "id", rows: heat });
