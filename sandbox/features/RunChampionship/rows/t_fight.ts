import { balancedFightRow } from "../../Battle/fightRows";
import { encounterAt, RUNS, segments } from "../track";

/** The normal running animation before every wave. */
const nextAnimation = JSON.stringify(Array(RUNS).fill(0));

export default segments.map(({ fightId, chapter }) => ({
  ...balancedFightRow(fightId, chapter, encounterAt(chapter)),
  nextAnimation,
}));
