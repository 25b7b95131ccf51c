/** Fishing: the chances of each rod, the value of the fish, and a typical player's best fish. */
import { oneTo, piecewiseLinear, splitByWeight } from "./curves";
import { opensAt } from "./featureUnlocks";
import { incomePerDay } from "./income";
import { CHAPTERS, MINUTES_A_DAY, minutesUntil } from "./progressSpeed";
import { bonusOf } from "./strength";
import { chapterOfStep, stepAt } from "./upgradeSteps";

/** Maximum number of stars of a fish. A fish with all of them is a "king". */
export const FISH_STARS = 15;
export const ROD_LEVELS = 60;

/** Chances in fishing are in units of 1/10,000. */
export const FISHING = {
  /**
   * Worms are refilled to this number each day. New players start with more, and with a few grasshoppers, the better
   * bait.
   */
  worms: 10,
  firstWorms: 20,
  firstHoppers: 5,
  /** Chance that a bite brings nothing. */
  falseBite: 500,
  /** Chance of finding a grasshopper in a fish that is sold. */
  hopper: 2000,
  /** Payment for a fish that the player keeps, as a share of its price. */
  keptPays: 0.3,
  /** Shares of fishing's total bonus: best fish of each kind, complete waters, rod. */
  shares: { fish: 0.6, sets: 0.15, rod: 0.25 },
};

/** Fish caught per day, and how many of them are sold once the handbook is complete. */
const CATCHES = { all: 10.8, sold: 9 };

const usualStars = piecewiseLinear([
  [1, 3],
  [ROD_LEVELS, 9],
]);
/** Chance of a king: one in 200 with a new rod, one in 25 with the best. */
const kingChance = (rod: number) => 50 * 8 ** ((rod - 1) / (ROD_LEVELS - 1));

/**
 * Chance of each number of stars, in units of 1/10,000. A grasshopper adds one star on average, and half as many kings
 * again.
 */
export function starChances(rod: number, withHopper = false) {
  const usual = usualStars(rod) + (withHopper ? 1 : 0);
  const king = Math.round(kingChance(rod) * (withHopper ? 1.5 : 1));
  const weights = oneTo(FISH_STARS - 1).map((stars) => Math.exp(-((stars - usual) ** 2) / 8));
  return [...splitByWeight(weights, 10_000 - king), king];
}

/**
 * Selling price of a fish by its stars. A fish with the usual number of stars pays its part of the day's planned coins.
 */
const coinsOfACatch = (chapter: number) => incomePerDay("fishCoins", chapter) / CATCHES.all;
export const fishPrice = piecewiseLinear([
  [usualStars(1), coinsOfACatch(opensAt.fishing)],
  [usualStars(ROD_LEVELS), coinsOfACatch(CHAPTERS)],
]);

/** Chance that a sold fish also brings a gem, so that a day's fish bring the day's planned gems. */
export const gemChance = (gemsOfADay: number) =>
  Math.min(5000, Math.round((10_000 * gemsOfADay) / CATCHES.sold));

/** Bonus for the best fish of one kind, in units of 1/10,000. Half of the kinds raise attack, the others HP. */
export function fishBonus(stars: number, kinds: number) {
  // After sixty days the best fish of a kind has about twelve stars. The constant part makes the first evening's fish
  // noticeable, too.
  const due = (2 * FISHING.shares.fish * bonusOf("fishing", CHAPTERS)) / kinds;
  return due * (0.22 + (0.78 * stars) / 11.5);
}

/** Median number of stars of the best of `catches` fish. */
function bestOf(catches: number, rod: number) {
  const chances = starChances(rod);
  let sum = 0;
  const place = chances.findIndex((chance) => (sum += chance) / 10_000 >= 0.5 ** (1 / catches));
  return 1 + Math.min(place < 0 ? FISH_STARS : place, FISH_STARS - 1);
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
  // Counts two days more, because the first evening has bait for two days.
  const catches = (CATCHES.all * (days + 2)) / kinds;
  // Weighted towards the current rod, because most of the best fish are caught late.
  return bestOf(Math.max(1, catches), Math.round((fromRod + 3 * rodLevelAt(chapter)) / 4));
}
