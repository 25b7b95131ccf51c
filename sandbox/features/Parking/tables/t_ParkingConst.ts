/*
 * Hands the usual fee, the earning hours and the fight's id to the client tables as a single row
 * of constants.
 */
import { table } from "../../../table";
import { EARNING_HOURS, USUAL_FEE } from "../parkingBalance";
import { FIGHT } from "../rows/t_fight";

export default table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: [
    {
      id: 0,
      fightId: FIGHT,
      overhead: [{ low: USUAL_FEE }],
      remainFull: EARNING_HOURS.full,
      remainHour: EARNING_HOURS.hours,
      remainRate: EARNING_HOURS.rate,
    },
  ],
});
