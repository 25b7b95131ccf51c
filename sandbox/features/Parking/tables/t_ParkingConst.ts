import { table } from "../../../table";
import { FIGHT } from "../rows/t_fight";
import { DAY, USUAL_FEE } from "../yard";

export default table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: [
    {
      id: 0,
      fightId: FIGHT,
      overhead: [{ low: USUAL_FEE }],
      remainFull: DAY.full,
      remainHour: DAY.hours,
      remainRate: DAY.rate,
    },
  ],
});
