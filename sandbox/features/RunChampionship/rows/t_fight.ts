import { balancedFightRow } from "../../Battle/fightRows";
import { encounterAt, RUNS, segments } from "../track";

/** The usual run, again and again. */
const nextAnimation = JSON.stringify(Array(RUNS).fill(0));

export default segments.map(({ fightId, chapter }) => ({
  ...balancedFightRow(fightId, chapter, encounterAt(chapter)),
  nextAnimation,
}));
