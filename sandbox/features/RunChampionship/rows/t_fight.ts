import { suitedFight } from "../../Battle/fights";
import { encounterAt, RUNS, segments } from "../track";

/** The usual run, again and again. */
const nextAnimation = JSON.stringify(Array(RUNS).fill(0));

export default segments.map(({ fightId, chapter }) => ({
  ...suitedFight(fightId, chapter, encounterAt(chapter)),
  nextAnimation,
}));
