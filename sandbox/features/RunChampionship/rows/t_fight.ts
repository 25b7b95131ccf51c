import { balancedFightRow } from "../../Battle/fightRows";
import { encounterAt, RUNS, segments } from "../track";

/** In the run championship, the heroes run to each wave with the normal animation. */
const nextAnimation = JSON.stringify(Array(RUNS).fill(0));

export default segments.map(({ fightId, chapter }) => ({
  ...balancedFightRow(fightId, chapter, encounterAt(chapter)),
  nextAnimation,
}));
