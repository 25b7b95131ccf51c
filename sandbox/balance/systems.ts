/**
 * What is particular to each system: how long its ladder is, what takes time, where luck decides. Prices and gains follow from
 * `ladder`. Chances and bonuses are ten-thousandths.
 */
import { exponentialCurve, piecewiseLinear } from "./curves";
import { FURNACE_SHARE, goldBetween } from "./income";
import { opensAt } from "./openings";
import { CHAPTERS, TASK_DEMAND } from "./pace";
import { FURNACE_LEVELS, furnaceChapter } from "./upgradeSteps";

/** Gold for leaving a level of the furnace: less than its part, since tasks ask for the levels, and for the last one more. */
export const furnacePrice = (level: number) =>
  (level < FURNACE_LEVELS - 1 ? TASK_DEMAND : 1.8) *
  FURNACE_SHARE *
  goldBetween(furnaceChapter(level), furnaceChapter(level + 1));

/** Seconds that leaving a level of the furnace takes: a blink at first, under five minutes on the first day, later a night. */
export const furnaceSeconds = piecewiseLinear([
  [1, 5],
  [3, 30],
  [9, 240],
  [10, 1200],
  [20, 4 * 3600],
  [FURNACE_LEVELS, 8 * 3600],
]);

/** The level that each stage needs. Two heroes share the attack and two the life; the rest comes with their levels. */
export const HERO_STAGES = { levels: [20, 40, 60, 80, 100, 120, 145, 170, 195], share: 0.4 };

export const TALENT_LEVELS = 5;

/** The times leave a player who comes once a day on time: the day's haste does for the short ones, the night for the last. */
export const RESEARCH = {
  levels: 3,
  minutes: (floors: number) => exponentialCurve(2, 480, floors + 1),
  /** Attack and life come first in each round of the tree, and cost so many times as much as another subject. */
  bonusPrice: 6,
};

export const CONTRACT = {
  levels: 20,
  /** Points for a signing, by the number of lines that are kept. */
  prices: [10, 20, 40, 80, 160],
  /** How much likelier attack and life are than any other attribute. */
  bonusWeight: 4,
};

/** A cycle ends with a breakthrough, which may fail; each failure makes it likelier. */
export const BREAKTHROUGH = { cycles: 10, chance: 6000, lesson: 2000 };

/** `findShare` is the part of the old coins that goes into finds; the rest goes into levels. */
export const TREASURES = { levels: 20, firstBonus: 100, findShare: 0.35 };

/** Taming raises attack, life and defense in so many steps together, which carry this part of the mount's share. Their prices leave room for luck. */
export const TAMING = { slots: 3, steps: 90, share: 0.25, spends: 1.07 };

export const SPIRITS = {
  levels: 50,
  slotsOpenAt: [0, 0, 0, 0, 2, 4, 6, 9].map((later) => opensAt.spirits + later),
  /** The usual quality of those that a player on time has inlaid, and how much more attack and life each quality gives. */
  qualityAt: piecewiseLinear([
    [opensAt.spirits, 4.6],
    [opensAt.spirits + 10, 5],
    [150, 7],
    [240, 8],
    [CHAPTERS, 8],
  ]),
  qualityStep: 1.12,
  /** Resolved spirits add so much to the trial's dust. */
  resolved: 0.14,
  /** By quality: the chance of a wish, and the dust that a spirit resolves into. */
  wished: { 3: 4200, 4: 3000, 5: 1800, 6: 820, 7: 180 },
  dust: { 3: 5, 4: 10, 5: 20, 6: 40, 7: 150, 8: 600 } as Record<number, number>,
  /** After so many wishes without a red spirit the next brings one. */
  redAfter: 20,
  trialFloors: 100,
};

export const WASHING = {
  /** Washes of a slot that open its lines. */
  linesOpenAfter: [0, 10, 30, 60, 100],
  stones: (lines: number) => 5 + 5 * lines,
  locks: (kept: number) => 2 ** (kept - 1),
  /** A line of attack or life for each step of its quality, and how much likelier these two are than any other. */
  lineBonus: 85,
  bonusWeight: 4,
  /** What every wash adds for good. */
  lastingBonus: 1,
};

/** Magic pieces have twelve ranks and fifty levels of strengthening. The pieces themselves hold this part of the system's points. */
export const MAGIC = { levels: 50, piecesShare: 0.45, dustPerRank: 5 };

/** The chapter at which a player on time wears a rank, as the summons' chances have it; the level for it comes a little sooner. */
export const magicRankChapter = piecewiseLinear([
  [1, opensAt.magicEquipment],
  [2, opensAt.magicEquipment + 8],
  [4, 155],
  [12, CHAPTERS - 10],
]);

/** Diamonds for what is missing or wanted sooner. */
export const DIAMOND_PRICES = {
  ticket: 20,
  magicTicket: 60,
  wish: 80,
  minuteOfResearch: 2,
  talentReset: 100,
  spiritReset: 50,
  careerReset: 1000,
};
