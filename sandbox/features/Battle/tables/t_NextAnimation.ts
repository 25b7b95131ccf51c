import { table } from "../../../table";

/**
 * The heroes' run to the next wave, in four phases: start (ms), and speeds of hero and background. `backTime`:
 * milliseconds in which the leading hero, who has run ahead, is then moved back to its slot.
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
