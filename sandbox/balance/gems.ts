import { gemHoleLevels, opensAt } from "./featureUnlocks";
import { oneTo, piecewiseLinear } from "./mathFunctions";
import { CHAPTERS, chapterAtLevel, idleItemFactorAt, MINUTES_A_DAY, minutesUntil } from "./progressSpeed";

export const GEM_LEVELS = 10;
/** Into one of the next level. */
export const GEMS_TO_MERGE = 3;
/** Once all are unlocked: one on each of the ten pieces of equipment. */
const HOLES_OF_A_TYPE = 10;

/** A fraction means that some gems already have the next level. */
export const gemLevelAt = piecewiseLinear([
  [opensAt.gems, 1],
  [55, 2],
  [CHAPTERS, GEM_LEVELS],
]);
export const gemChapter = piecewiseLinear(oneTo(CHAPTERS).map((chapter) => [gemLevelAt(chapter), chapter]));

export const gemsOfATypeAt = (chapter: number) =>
  (HOLES_OF_A_TYPE * Math.max(1, gemHoleLevels.filter((level) => chapterAtLevel(level) <= chapter).length)) /
  gemHoleLevels.length;

/** Level-1 gems that were merged into the inserted gems of one type. */
const mergedBy = (chapter: number) => gemsOfATypeAt(chapter) * GEMS_TO_MERGE ** (gemLevelAt(chapter) - 1);

/** `AVERAGED_CHAPTERS`: before and after the current one. `MIN_FOUND`: per day and gem type. */
const AVERAGED_CHAPTERS = 15;
const MIN_FOUND = 5;

/** Of each type per day, without bonuses from research. */
export function gemsFoundAt(chapter: number) {
  const [from, to] = [
    Math.max(opensAt.gems, chapter - AVERAGED_CHAPTERS),
    Math.max(opensAt.gems, chapter) + AVERAGED_CHAPTERS,
  ];
  const days = (minutesUntil(to) - minutesUntil(from)) / MINUTES_A_DAY;
  const due = (mergedBy(to) - mergedBy(from)) / Math.max(1, days);
  const firstLevelGems = Math.max(MIN_FOUND, due / idleItemFactorAt(chapter));
  const level = 1 + Math.floor(Math.log(firstLevelGems / MIN_FOUND) / Math.log(GEMS_TO_MERGE));
  return { level, amount: Math.round(firstLevelGems / GEMS_TO_MERGE ** (level - 1)) };
}
