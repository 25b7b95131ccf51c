/** Chances are in units of 1/10,000. */

import { opensAt } from "./featureUnlocks";
import { incomePerDay } from "./income";
import { oneTo, piecewiseLinear, splitByWeight } from "./mathFunctions";
import { CHAPTERS, MINUTES_A_DAY, minutesUntil } from "./progressSpeed";
import { bonusOf } from "./strength";
import { chapterOfStep, stepAt } from "./upgradeSteps";

/** A fish with all of them is a "king". */
export const FISH_STARS = 15;
export const ROD_LEVELS = 60;

export const FISHING = {
  /**
   * Bait, refilled to this number each day. `first…`: until the player has fished. Grasshoppers are the better bait.
   */
  worms: 10,
  firstWorms: 20,
  firstHoppers: 5,
  /** Never on a player's first cast. */
  falseBite: 500,
  /** Chance of finding a grasshopper in a sold fish that contains no gem. */
  hopper: 2000,
  /** As a share of the fish's selling price. */
  keptPays: 0.3,
  /** Of the bonus from fishing. `fish`: the best of each kind. `sets`: all kinds of a place caught. */
  shares: { fish: 0.6, sets: 0.15, rod: 0.25 },
};

/** By a typical player per day. `sold`: once the handbook is complete. */
const CATCHES = { all: 10.8, sold: 9 };

const usualStars = piecewiseLinear([
  [1, 3],
  [ROD_LEVELS, 9],
]);
/** One in 200 with a new rod, one in 25 with the best. */
const kingChance = (rod: number) => 50 * 8 ** ((rod - 1) / (ROD_LEVELS - 1));

/** Fewest stars first. */
export function starChances(rod: number, withHopper = false) {
  const usual = usualStars(rod) + (withHopper ? 1 : 0);
  const king = Math.round(kingChance(rod) * (withHopper ? 1.5 : 1));
  const weights = oneTo(FISH_STARS - 1).map((stars) => Math.exp(-((stars - usual) ** 2) / 8));
  return [...splitByWeight(weights, 10_000 - king), king];
}

const coinsOfACatch = (chapter: number) => incomePerDay("fishCoins", chapter) / CATCHES.all;
/** By stars, in coins. */
export const fishPrice = piecewiseLinear([
  [usualStars(1), coinsOfACatch(opensAt.fishing)],
  [usualStars(ROD_LEVELS), coinsOfACatch(CHAPTERS)],
]);

/** Per sold fish. */
export const gemChance = (gemsOfADay: number) =>
  Math.min(5000, Math.round((10_000 * gemsOfADay) / CATCHES.sold));

/** In units of 1/10,000. Half of the kinds raise attack, the others HP. */
export function fishBonus(stars: number, kinds: number) {
  // The planned bonus, reached at 11.5 stars: on average, a player's best fish have as many after sixty days. The
  // constant part (0.22) makes even the first day's fish noticeable.
  const due = (2 * FISHING.shares.fish * bonusOf("fishing", CHAPTERS)) / kinds;
  return due * (0.22 + (0.78 * stars) / 11.5);
}

/** Median stars of the best among `catches` fish. */
function bestOf(catches: number, rod: number) {
  const chances = starChances(rod);
  let sum = 0;
  const index = chances.findIndex((chance) => (sum += chance) / 10_000 >= 0.5 ** (1 / catches));
  return 1 + Math.min(index < 0 ? FISH_STARS : index, FISH_STARS - 1);
}

export const rodLevelAt = (chapter: number) =>
  stepAt(chapterOfStep("fishing", ROD_LEVELS), ROD_LEVELS, chapter);

/** Of a typical player's best fish of one kind. `fromRod`: rod level at which the kind can first be caught. */
export function bestStarsAt(chapter: number, fromRod: number, kinds: number) {
  const from = chapterOfStep("fishing", ROD_LEVELS)(fromRod);
  const days = (minutesUntil(chapter) - minutesUntil(from)) / MINUTES_A_DAY;
  // Two more, because players begin with bait for two days (`firstWorms`).
  const catches = (CATCHES.all * (days + 2)) / kinds;
  // Average rod level since this kind could first be caught. The current level counts most, because most of the best
  // fish are caught late.
  return bestOf(Math.max(1, catches), Math.round((fromRod + 3 * rodLevelAt(chapter)) / 4));
}
