/**
 * Values of single features: number of levels, waiting times, chances. Prices and effects are computed by
 * `upgradeSteps`. Chances and bonuses are in units of 1/10,000.
 */
import { exponentialCurve, piecewiseLinear } from "./curves";
import { opensAt } from "./featureUnlocks";
import { FURNACE_SHARE, goldBetween } from "./income";
import { CHAPTERS, TASK_DEMAND } from "./progressSpeed";
import { FURNACE_LEVELS, furnaceChapter } from "./upgradeSteps";

/**
 * Gold for upgrading the furnace from a level. Less than its share of the income, because tasks require these levels;
 * more for the last one.
 */
export const furnacePrice = (level: number) =>
  (level < FURNACE_LEVELS - 1 ? TASK_DEMAND : 1.8) *
  FURNACE_SHARE *
  goldBetween(furnaceChapter(level), furnaceChapter(level + 1));

/** Seconds that a furnace upgrade takes: a few at first, under five minutes on the first day, later a night. */
export const furnaceSeconds = piecewiseLinear([
  [1, 5],
  [3, 30],
  [9, 240],
  [10, 1200],
  [20, 4 * 3600],
  [FURNACE_LEVELS, 8 * 3600],
]);

/**
 * Hero level required for each stage. Two heroes share the stages' bonus on attack and two that on HP. `share`: the
 * stages' part of the total; the rest comes from levels.
 */
export const HERO_STAGES = { levels: [20, 40, 60, 80, 100, 120, 145, 170, 195], share: 0.4 };

export const TALENT_LEVELS = 5;

/**
 * Research times are chosen for a player who comes once a day: daily speed-up items are enough for the short ones, the
 * night for the long ones.
 */
export const RESEARCH = {
  levels: 3,
  minutes: (floors: number) => exponentialCurve(2, 480, floors + 1),
  /**
   * Attack and HP come first in each round of the research tree, and cost this many times as much as other subjects.
   */
  bonusPrice: 6,
};

export const CONTRACT = {
  levels: 20,
  /** Points for signing the contract, by the number of lines that are kept. */
  prices: [10, 20, 40, 80, 160],
  /** How much more likely a contract's lines are to raise attack and HP than other attributes. */
  bonusWeight: 4,
};

/** Each cycle ends with a breakthrough, which may fail. `lesson` is added to the chance after each failure. */
export const BREAKTHROUGH = { cycles: 10, chance: 6000, lesson: 2000 };

/** `findShare`: part of the old coins that is spent on finding treasures; the rest is for their levels. */
export const TREASURES = { levels: 20, firstBonus: 100, findShare: 0.35 };

/**
 * Taming raises attack, HP and defense in steps that give `share` of the mount's strength. `spends`: costs relative to
 * the income, slightly above 1 because some attempts are lucky.
 */
export const TAMING = { slots: 3, steps: 90, share: 0.25, spends: 1.07 };

export const SPIRITS = {
  levels: 50,
  slotsOpenAt: [0, 0, 0, 0, 2, 4, 6, 9].map((later) => opensAt.spirits + later),
  /** Average quality of a typical player's inserted spirits, and the factor for attack and HP per quality. */
  qualityAt: piecewiseLinear([
    [opensAt.spirits, 4.6],
    [opensAt.spirits + 10, 5],
    [150, 7],
    [240, 8],
    [CHAPTERS, 8],
  ]),
  qualityStep: 1.12,
  /** Dust from dismantled spirits, as a share of the dust from the trial. */
  resolved: 0.14,
  /** By quality: the chance per wish, and the dust from dismantling a spirit. */
  wished: { 3: 4200, 4: 3000, 5: 1800, 6: 820, 7: 180 },
  dust: { 3: 5, 4: 10, 5: 20, 6: 40, 7: 150, 8: 600 } as Record<number, number>,
  /** After this many wishes without a red spirit, the next wish brings one. */
  redAfter: 20,
  trialFloors: 100,
};

export const WASHING = {
  /** Number of re-rolls of an equipment slot that unlock each of its lines. */
  linesOpenAfter: [0, 10, 30, 60, 100],
  stones: (lines: number) => 5 + 5 * lines,
  locks: (kept: number) => 2 ** (kept - 1),
  /** Bonus of an attack or HP line per quality step, and how much more likely these two are than other attributes. */
  lineBonus: 85,
  bonusWeight: 4,
  /** Permanent bonus that every re-roll of an equipment line adds. */
  lastingBonus: 1,
};

/**
 * Magic pieces have twelve ranks and fifty upgrade levels. `piecesShare`: part of the feature's strength that comes
 * from the pieces themselves.
 */
export const MAGIC = { levels: 50, piecesShare: 0.45, dustPerRank: 5 };

/**
 * The chapter in which a typical player uses magic pieces of a rank, given the summon chances. The required player
 * level is reached a little earlier.
 */
export const magicRankChapter = piecewiseLinear([
  [1, opensAt.magicEquipment],
  [2, opensAt.magicEquipment + 8],
  [4, 155],
  [12, CHAPTERS - 10],
]);

/** Diamond prices for missing items and for speeding things up. */
export const DIAMOND_PRICES = {
  ticket: 20,
  magicTicket: 60,
  wish: 80,
  minuteOfResearch: 2,
  talentReset: 100,
  spiritReset: 50,
  careerReset: 1000,
};
