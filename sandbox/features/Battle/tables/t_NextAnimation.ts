import { table } from "../../../table";

/**
 * The heroes' run to the next wave: when each phase starts and how long the way back takes, in milliseconds, and the
 * speeds of hero and background in each phase.
 */
export default table({
  key: "id",
  rows: [
    {
      id: 0,
      startTime1: 0,
      startTime2: 300,
      startTime3: 700,
      startTime4: 1100,
      backTime: 600,
      roleSpeed1: 120,
      roleSpeed2: 0,
      roleSpeed3: 0,
      roleSpeed4: 75,
      bgSpeed1: 200,
      bgSpeed2: 600,
      bgSpeed3: 400,
      bgSpeed4: 0,
    },
  ],
});
