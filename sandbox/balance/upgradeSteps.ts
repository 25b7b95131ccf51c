/** Ladders: every one ends near the last chapter, and its steps cost what comes in on the way. */
import { oneTo, piecewiseLinear, roundToSignificant } from "./curves";
import { COPY_TICKETS, type Income, incomeBetween, incomePerDay } from "./income";
import { opensAt, type Unlockable } from "./openings";
import { CHAPTERS, chapterAtMinute, FIRST_HOUR, minutesUntil } from "./pace";
import {
  type BonusSystem,
  bonusOf,
  bonusShares,
  CHAPTERS_TO_SHARE,
  type PointSystem,
  pointShares,
  pointsOf,
} from "./strength";

export const GRADES = 40;
export const FURNACE_LEVELS = 30;
export const COPY_LEVELS = 100;
/** Of the mount, the hidden weapon and the back decoration. */
export const COMPANION_LEVELS = 100;
export const TOWER_FLOORS = 300;

/** The chapter at which a player on time reaches a grade, a level of the furnace, a level of a copy, a floor of the tower. */
export const gradeChapter = piecewiseLinear([
  [1, 0],
  [7, 36],
  [GRADES, CHAPTERS],
]);
export const furnaceChapter = piecewiseLinear([
  [1, 0],
  [2, 5],
  [8, 29],
  [10, 42],
  [FURNACE_LEVELS, CHAPTERS],
]);
/** Each level takes a ticket: those of the first day follow the opening, the others are spread over the days. */
export function copyChapter(copy: Unlockable, level: number) {
  if (level <= COPY_TICKETS) return opensAt[copy] + 2 * (level - 1);
  return chapterAtMinute((minutesUntil(CHAPTERS) * (level - COPY_TICKETS)) / (COPY_LEVELS - COPY_TICKETS));
}
export const towerChapter = piecewiseLinear([
  [1, opensAt.tower - 6],
  [10, opensAt.mount],
  [TOWER_FLOORS, CHAPTERS],
]);

/** The quality that a level of the furnace makes most often, and what a player wears who keeps the best of many. */
export const usualQuality = piecewiseLinear([
  [1, 0.8],
  [8, 3.6],
  [FURNACE_LEVELS, 10],
]);
const furnaceLevelAt = piecewiseLinear(oneTo(FURNACE_LEVELS).map((level) => [furnaceChapter(level), level]));
export const usualQualityAt = (chapter: number) => usualQuality(furnaceLevelAt(chapter));
/** The furnace makes nothing that is more than so many qualities above the usual one. */
export const QUALITY_REACH = 3;
const bestOfMany = piecewiseLinear([
  [0, 0],
  [FIRST_HOUR, 1.5],
  [70, QUALITY_REACH - 0.4],
  [CHAPTERS, QUALITY_REACH - 0.2],
]);
export const wornQuality = (chapter: number) => usualQualityAt(chapter) + bestOfMany(chapter);

/** The part of a ladder that is climbed in the chapters in which its system reaches its share. */
const QUICK_START = 0.12;

/** The chapter at which a player on time takes a step: the first at the opening, the next ones quickly, the last at the end. */
export function chapterOfStep(opening: Unlockable, steps: number) {
  const from = opensAt[opening];
  return piecewiseLinear([
    [1, from],
    [Math.max(2, Math.ceil(QUICK_START * steps)), from + CHAPTERS_TO_SHARE],
    [steps, CHAPTERS],
  ]);
}

/** The last step of a ladder that a player on time has taken at a chapter; 0 before the first. */
export function stepAt(chapterOf: (step: number) => number, steps: number, chapter: number) {
  return oneTo(steps).findLast((step) => chapterOf(step) <= chapter + 1e-9) ?? 0;
}

export interface UpgradeStep {
  /** From 1. */
  step: number;
  /** Where a player on time takes it. */
  chapter: number;
  /** Of this step alone; never less than that of the one before. */
  price: number;
  /** All that the system gives from this step on. A system has points or a bonus; the other is 0. */
  attack: number;
  hp: number;
  defense: number;
  bonus: number;
}

/** The last step takes the income of a day more, so that no luck or gift ends a ladder before the last chapter. */
export const SPARE_DAYS = 1;

const givesPoints = (system: Unlockable): system is PointSystem => system in pointShares;
const givesBonus = (system: Unlockable): system is BonusSystem => system in bonusShares;

/**
 * The steps of a system that is raised with one thing. `spends` is the part of that income which it takes, `gives` the
 * part of the system's share which it carries, where other ladders have the rest.
 */
export function upgradeSteps(
  system: Unlockable,
  steps: number,
  paidWith: Income,
  { spends = 1, gives = 1 } = {},
) {
  const chapterOf = chapterOfStep(system, steps);
  let last: UpgradeStep = { step: 0, chapter: 0, price: 1, attack: 0, hp: 0, defense: 0, bonus: 0 };
  return oneTo(steps).map((step) => {
    const chapter = chapterOf(step);
    const spare = step === steps ? SPARE_DAYS * incomePerDay(paidWith, chapter) : 0;
    const income =
      incomeBetween(paidWith, chapterOf(Math.max(1, step - 1)), chapterOf(Math.max(2, step))) + spare;
    // Points grow fast: a step is ahead of its time at first, and behind it when the next one comes.
    const halfWay = (chapter + chapterOf(Math.min(steps, step + 1))) / 2;
    const points = givesPoints(system) ? pointsOf(system, halfWay) : undefined;
    // Every step shows, however small.
    const raised = (before: number, due?: number) =>
      due === undefined ? 0 : Math.max(before + 1, roundToSignificant(gives * due, 3));
    last = {
      step,
      chapter,
      price: Math.max(last.price, roundToSignificant(spends * income * (step === 1 ? 0.5 : 1))),
      attack: raised(last.attack, points?.attack),
      hp: raised(last.hp, points?.hp),
      defense: raised(last.defense, points?.defense),
      bonus: raised(last.bonus, givesBonus(system) ? bonusOf(system, chapter) : undefined),
    };
    return last;
  });
}
