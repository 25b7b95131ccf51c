/** Fishing: how well a rod catches, what the catches are worth, and how good a player's best ones have become. */
import { oneTo, piecewiseLinear, splitByWeight } from "./curves";
import { incomePerDay } from "./income";
import { opensAt } from "./openings";
import { CHAPTERS, MINUTES_A_DAY, minutesUntil } from "./pace";
import { bonusOf } from "./strength";
import { chapterOfStep, stepAt } from "./upgradeSteps";

/** Stars of a fish; with the last it is the king of its kind. */
export const FISH_STARS = 15;
export const ROD_LEVELS = 60;

/** Chances are ten-thousandths. */
export const FISHING = {
  /** Each day refills the worms. Who has never fished finds more of them, and the first grasshoppers. */
  worms: 10,
  firstWorms: 20,
  firstHoppers: 5,
  /** A bite that comes to nothing. */
  falseBite: 500,
  /** A grasshopper in the belly of a fish that is sold. */
  hopper: 2000,
  /** The part of its price that a fish pays which the player keeps. */
  keptPays: 0.3,
  /** The parts of the system's strength: the best fish of each kind, the complete waters, the rod. */
  shares: { fish: 0.6, sets: 0.15, rod: 0.25 },
};

/** Catches of a day, and those of them that are sold once the handbook is full. */
const CATCHES = { all: 10.8, sold: 9 };

const usualStars = piecewiseLinear([
  [1, 3],
  [ROD_LEVELS, 9],
]);
/** The chance of a king: one in 200 with a new rod, one in 25 with the last. */
const kingChance = (rod: number) => 50 * 8 ** ((rod - 1) / (ROD_LEVELS - 1));

/** How likely each number of stars is, in ten-thousandths. A grasshopper is worth a star, and half as many kings again. */
export function starChances(rod: number, withHopper = false) {
  const usual = usualStars(rod) + (withHopper ? 1 : 0);
  const king = Math.round(kingChance(rod) * (withHopper ? 1.5 : 1));
  const weights = oneTo(FISH_STARS - 1).map((stars) => Math.exp(-((stars - usual) ** 2) / 8));
  return [...splitByWeight(weights, 10_000 - king), king];
}

/** What a fish is sold for: with the usual stars of its time, its part of that day's coins. */
const coinsOfACatch = (chapter: number) => incomePerDay("fishCoins", chapter) / CATCHES.all;
export const fishPrice = piecewiseLinear([
  [usualStars(1), coinsOfACatch(opensAt.fishing)],
  [usualStars(ROD_LEVELS), coinsOfACatch(CHAPTERS)],
]);

/** The chance of a gem beside the price, so that the day's gems come with the day's fish. */
export const gemChance = (gemsOfADay: number) =>
  Math.min(5000, Math.round((10_000 * gemsOfADay) / CATCHES.sold));

/** What the best fish of one kind adds to attack or life, in ten-thousandths; half of the kinds raise each. */
export function fishBonus(stars: number, kinds: number) {
  // After sixty days the best of a kind has some twelve stars. The first evening's are to show.
  const due = (2 * FISHING.shares.fish * bonusOf("fishing", CHAPTERS)) / kinds;
  return due * (0.22 + (0.78 * stars) / 11.5);
}

/** The stars of the best of so many fish, as often exceeded as not. */
function bestOf(catches: number, rod: number) {
  const chances = starChances(rod);
  let sum = 0;
  const place = chances.findIndex((chance) => (sum += chance) / 10_000 >= 0.5 ** (1 / catches));
  return 1 + Math.min(place < 0 ? FISH_STARS : place, FISH_STARS - 1);
}

export const rodLevelAt = (chapter: number) =>
  stepAt(chapterOfStep("fishing", ROD_LEVELS), ROD_LEVELS, chapter);

/** The stars of the best fish of one among so many kinds, for a player on time whose rod has reached that kind at its level. */
export function bestStarsAt(chapter: number, fromRod: number, kinds: number) {
  const from = chapterOfStep("fishing", ROD_LEVELS)(fromRod);
  const days = (minutesUntil(chapter) - minutesUntil(from)) / MINUTES_A_DAY;
  // The first evening has the baits of two days.
  const catches = (CATCHES.all * (days + 2)) / kinds;
  // Most of the best ones are late ones.
  return bestOf(Math.max(1, catches), Math.round((fromRod + 3 * rodLevelAt(chapter)) / 4));
}
