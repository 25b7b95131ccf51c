/** Fishing: the chances of each rod, the value of the fish, and a typical player's best fish. */

import { opensAt } from "./featureUnlocks";
import { incomePerDay } from "./income";
import { oneTo, piecewiseLinear, splitByWeight } from "./mathFunctions";
import { CHAPTERS, MINUTES_A_DAY, minutesUntil } from "./progressSpeed";
import { bonusOf } from "./strength";
import { chapterOfStep, stepAt } from "./upgradeSteps";

/** Maximum number of stars of a fish. A fish with all of them is a "king". */
export const FISH_STARS = 15;
export const ROD_LEVELS = 60;

/** Chances in fishing are in units of 1/10,000. */
export const FISHING = {
  /**
   * Worms are bait for fishing, and are refilled to this number each day. New players start with more worms, and with a
   * few grasshoppers, the better bait.
   */
  worms: 10,
  firstWorms: 20,
  firstHoppers: 5,
  /** Chance that a fish bites but nothing is caught, in ten-thousandths. */
  falseBite: 500,
  /** Chance of finding a grasshopper (a bait) in a fish that is sold, in ten-thousandths. */
  hopper: 2000,
  /** Reward for a fish that the player keeps, as a share of its selling price. */
  keptPays: 0.3,
  /**
   * How the bonus from fishing is divided between the best fish of each kind, complete waters (all kinds of a place
   * caught), and the rod.
   */
  shares: { fish: 0.6, sets: 0.15, rod: 0.25 },
};

/**
 * Number of fish that a typical player catches per day, and how many of them are sold once the fish handbook is
 * complete.
 */
const CATCHES = { all: 10.8, sold: 9 };

const usualStars = piecewiseLinear([
  [1, 3],
  [ROD_LEVELS, 9],
]);
/** Chance of catching a king, a fish with all stars: one in 200 with a new rod, one in 25 with the best. */
const kingChance = (rod: number) => 50 * 8 ** ((rod - 1) / (ROD_LEVELS - 1));

/**
 * For each number of stars, the chance that a caught fish has it, in units of 1/10,000. With a grasshopper as bait,
 * fish have one star more on average, and kings (fish with all stars) are 1.5 times as frequent.
 */
export function starChances(rod: number, withHopper = false) {
  const usual = usualStars(rod) + (withHopper ? 1 : 0);
  const king = Math.round(kingChance(rod) * (withHopper ? 1.5 : 1));
  const weights = oneTo(FISH_STARS - 1).map((stars) => Math.exp(-((stars - usual) ** 2) / 8));
  return [...splitByWeight(weights, 10_000 - king), king];
}

const coinsOfACatch = (chapter: number) => incomePerDay("fishCoins", chapter) / CATCHES.all;
/**
 * Selling price of a fish by its stars, in coins. With the usual number of stars, all fish of a day together bring the
 * coins that are planned for a day.
 */
export const fishPrice = piecewiseLinear([
  [usualStars(1), coinsOfACatch(opensAt.fishing)],
  [usualStars(ROD_LEVELS), coinsOfACatch(CHAPTERS)],
]);

/**
 * Chance that a sold fish also brings a gem, in units of 1/10,000. Chosen so that a day's fish bring the gems that are
 * planned for a day.
 */
export const gemChance = (gemsOfADay: number) =>
  Math.min(5000, Math.round((10_000 * gemsOfADay) / CATCHES.sold));

/**
 * Bonus on attack or HP for the player's best fish of one kind, in units of 1/10,000. Half of the kinds raise attack,
 * the others HP.
 */
export function fishBonus(stars: number, kinds: number) {
  // The bonus reaches its planned value at 11.5 stars, which the best fish of a kind has after about sixty days of
  // play. The constant part (0.22) makes even the first day's fish noticeable.
  const due = (2 * FISHING.shares.fish * bonusOf("fishing", CHAPTERS)) / kinds;
  return due * (0.22 + (0.78 * stars) / 11.5);
}

/** Returns the median number of stars of the best fish among `catches` caught ones. */
function bestOf(catches: number, rod: number) {
  const chances = starChances(rod);
  let sum = 0;
  const index = chances.findIndex((chance) => (sum += chance) / 10_000 >= 0.5 ** (1 / catches));
  return 1 + Math.min(index < 0 ? FISH_STARS : index, FISH_STARS - 1);
}

export const rodLevelAt = (chapter: number) =>
  stepAt(chapterOfStep("fishing", ROD_LEVELS), ROD_LEVELS, chapter);

/**
 * Stars of a typical player's best fish of one kind. `fromRod` is the rod level at which the kind can first be caught,
 * `kinds` the number of kinds.
 */
export function bestStarsAt(chapter: number, fromRod: number, kinds: number) {
  const from = chapterOfStep("fishing", ROD_LEVELS)(fromRod);
  const days = (minutesUntil(chapter) - minutesUntil(from)) / MINUTES_A_DAY;
  // Two days of fishing are added, because on the first evening the player gets bait for two days (`firstWorms`).
  const catches = (CATCHES.all * (days + 2)) / kinds;
  // Average level of the fishing rod since this kind of fish could first be caught. The current level counts most,
  // because most of the best fish are caught late.
  return bestOf(Math.max(1, catches), Math.round((fromRod + 3 * rodLevelAt(chapter)) / 4));
}
