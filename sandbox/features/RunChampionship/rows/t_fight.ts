/*
 * Builds one fight row per segment of the track, balanced for that segment's chapter.
 */
import { balancedFightRow } from "../../Battle/fightRows";
import { encounterAt, RUNS_PER_SEGMENT, segments } from "../track";

/** The normal animation for each run. */
const nextAnimation = JSON.stringify(Array(RUNS_PER_SEGMENT).fill(0));

/**
 * `nextAnimation` follows the spread so that its five zeros win over any value there.
 */
export default segments.map(({ fightId, chapter }) => ({
  ...balancedFightRow(fightId, chapter, encounterAt(chapter)),
  nextAnimation,
}));
