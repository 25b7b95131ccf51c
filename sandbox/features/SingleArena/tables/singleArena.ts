import { table } from "../../../table";
import { FIGHT } from "../rows/t_fight";

export const SingleArenaConst = table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: [{ id: 0, fightId: FIGHT }],
});
