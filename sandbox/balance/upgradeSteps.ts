/** A typical player completes all these upgrades near the last chapter. Their prices match the income up to then. */

import { opensAt, type Unlockable } from "./featureUnlocks";
import { COPY_TICKETS, incomeBetween, incomePerDay, type ResourceName } from "./income";
import { oneTo, piecewiseLinear, roundToSignificant } from "./mathFunctions";
import { CHAPTERS, CHAPTERS_IN_FIRST_HOUR, chapterAtMinute, minutesUntil } from "./progressSpeed";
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
/** Of mounts, hidden weapons and back decorations. */
export const COMPANION_LEVELS = 100;
export const TOWER_FLOORS = 300;

/** A grade is a stage of cultivation. */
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
/**
 * Each level takes a ticket. The first day's levels follow soon after the dungeon unlocks, the others are spread over
 * all days.
 */
export function copyChapter(copy: Unlockable, level: number) {
  if (level <= COPY_TICKETS) return opensAt[copy] + 2 * (level - 1);
  return chapterAtMinute((minutesUntil(CHAPTERS) * (level - COPY_TICKETS)) / (COPY_LEVELS - COPY_TICKETS));
}
export const towerChapter = piecewiseLinear([
  [1, opensAt.tower - 6],
  [10, opensAt.mount],
  [TOWER_FLOORS, CHAPTERS],
]);

/**
 * The most frequent quality that the furnace makes at a level. `wornQuality` is the higher one that players wear,
 * because they keep the best pieces.
 */
export const usualQuality = piecewiseLinear([
  [1, 0.8],
  [8, 3.6],
  [FURNACE_LEVELS, 10],
]);
const furnaceLevelAt = piecewiseLinear(oneTo(FURNACE_LEVELS).map((level) => [furnaceChapter(level), level]));
export const usualQualityAt = (chapter: number) => usualQuality(furnaceLevelAt(chapter));
/** By which new equipment can be above `usualQuality`. */
export const QUALITY_REACH = 3;
const bestOfMany = piecewiseLinear([
  [0, 0],
  [CHAPTERS_IN_FIRST_HOUR, 1.5],
  [70, QUALITY_REACH - 0.4],
  [CHAPTERS, QUALITY_REACH - 0.2],
]);
export const wornQuality = (chapter: number) => usualQualityAt(chapter) + bestOfMany(chapter);

/** Of a feature's upgrade steps, taken in the first chapters after it unlocks. */
const QUICK_START = 0.12;

export function chapterOfStep(opening: Unlockable, steps: number) {
  const from = opensAt[opening];
  return piecewiseLinear([
    [1, from],
    [Math.max(2, Math.ceil(QUICK_START * steps)), from + CHAPTERS_TO_SHARE],
    [steps, CHAPTERS],
  ]);
}

export function stepAt(chapterOf: (step: number) => number, steps: number, chapter: number) {
  return oneTo(steps).findLast((step) => chapterOf(step) <= chapter + 1e-9) ?? 0;
}

export interface UpgradeStep {
  /** From 1. */
  step: number;
  /** When a typical player takes this step. May be a fraction. */
  chapter: number;
  /** Of this step alone; never less than that of the previous one. */
  price: number;
  /** Totals after this step; 0 for what the feature doesn't give. */
  attack: number;
  hp: number;
  defense: number;
  bonus: number;
}

/** Of income that the last upgrade costs in addition, so that a lucky player doesn't finish before the last chapter. */
export const SPARE_DAYS = 1;

const givesPoints = (system: Unlockable): system is PointSystem => system in pointShares;
const givesBonus = (system: Unlockable): system is BonusSystem => system in bonusShares;

/** `spends`: share of the resource's income. `gives`: of the feature's strength; below 1 if it has other upgrades. */
export function upgradeSteps(
  system: Unlockable,
  steps: number,
  paidWith: ResourceName,
  { spends = 1, gives = 1 } = {},
) {
  const chapterOf = chapterOfStep(system, steps);
  let last: UpgradeStep = { step: 0, chapter: 0, price: 1, attack: 0, hp: 0, defense: 0, bonus: 0 };
  return oneTo(steps).map((step) => {
    const chapter = chapterOf(step);
    const spare = step === steps ? SPARE_DAYS * incomePerDay(paidWith, chapter) : 0;
    const income =
      incomeBetween(paidWith, chapterOf(Math.max(1, step - 1)), chapterOf(Math.max(2, step))) + spare;
    // So the points are a little higher than planned just after an upgrade, and a little lower just before the next.
    const halfWay = (chapter + chapterOf(Math.min(steps, step + 1))) / 2;
    const points = givesPoints(system) ? pointsOf(system, halfWay) : undefined;
    // By at least 1, so that players see an effect.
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
