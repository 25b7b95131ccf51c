/** Gems: which a player on time wears, and which idle time has to bring for that. */
import { oneTo, piecewiseLinear } from "./curves";
import { gemHoleLevels, opensAt } from "./openings";
import { CHAPTERS, chapterAtLevel, idleStudiedAt, MINUTES_A_DAY, minutesUntil } from "./pace";

export const GEM_LEVELS = 10;
/** So many gems make one of the next level. */
export const GEMS_TO_MERGE = 3;
/** Once all are open: each of the ten pieces has one for each type. */
const HOLES_OF_A_TYPE = 10;

/** The level of the gems that a player on time wears, with a fraction where some have the next one. */
export const gemLevelAt = piecewiseLinear([
  [opensAt.gems, 1],
  [55, 2],
  [CHAPTERS, GEM_LEVELS],
]);
export const gemChapter = piecewiseLinear(oneTo(CHAPTERS).map((chapter) => [gemLevelAt(chapter), chapter]));

/** How many of a type such a player has set. */
export const gemsOfATypeAt = (chapter: number) =>
  (HOLES_OF_A_TYPE * Math.max(1, gemHoleLevels.filter((level) => chapterAtLevel(level) <= chapter).length)) /
  gemHoleLevels.length;

/** All that has gone into those, in gems of the first level. */
const mergedBy = (chapter: number) => gemsOfATypeAt(chapter) * GEMS_TO_MERGE ** (gemLevelAt(chapter) - 1);

/** A day's gems are those for the chapters around it, and at least so many of each type. */
const AROUND = 15;
const LEAST_FOUND = 5;

/** What a day of idle time brings of each type. */
export function gemsFoundAt(chapter: number) {
  const [from, to] = [Math.max(opensAt.gems, chapter - AROUND), Math.max(opensAt.gems, chapter) + AROUND];
  const days = (minutesUntil(to) - minutesUntil(from)) / MINUTES_A_DAY;
  const due = (mergedBy(to) - mergedBy(from)) / Math.max(1, days);
  const plain = Math.max(LEAST_FOUND, due / idleStudiedAt(chapter));
  const level = 1 + Math.floor(Math.log(plain / LEAST_FOUND) / Math.log(GEMS_TO_MERGE));
  return { level, amount: Math.round(plain / GEMS_TO_MERGE ** (level - 1)) };
}
