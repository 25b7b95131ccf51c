/** Most prices and effects are computed by `upgradeSteps`. Chances and bonuses are in units of 1/10,000. */

import { opensAt } from "./featureUnlocks";
import { FURNACE_SHARE, goldBetween } from "./income";
import { exponentialCurve, piecewiseLinear } from "./mathFunctions";
import { CHAPTERS, TASK_DEMAND } from "./progressSpeed";
import { FURNACE_LEVELS, furnaceChapter } from "./upgradeSteps";

/**
 * In gold, from this level. Less than players normally have for it by then, because main tasks require the upgrade;
 * only the last upgrade costs more.
 */
export const furnacePrice = (level: number) =>
  (level < FURNACE_LEVELS - 1 ? TASK_DEMAND : 1.8) *
  FURNACE_SHARE *
  goldBetween(furnaceChapter(level), furnaceChapter(level + 1));

/** Of an upgrade, by the furnace's level. */
export const furnaceSeconds = piecewiseLinear([
  [1, 5],
  [3, 30],
  [9, 240],
  [10, 1200],
  [20, 4 * 3600],
  [FURNACE_LEVELS, 8 * 3600],
]);

/**
 * `levels`: that each stage requires. `share`: of the heroes' planned bonus, for each hero. Two raise attack and two
 * raise HP, so stages give twice this share of either; the rest comes from levels.
 */
export const HERO_STAGES = { levels: [20, 40, 60, 80, 100, 120, 145, 170, 195], share: 0.4 };

export const TALENT_LEVELS = 5;

export const RESEARCH = {
  levels: 3,
  /**
   * For a level, by floor of the research tree. Suits players who come once a day: on low floors the daily speed-up
   * items are enough, on high floors the research runs overnight.
   */
  minutes: (floors: number) => exponentialCurve(2, 480, floors + 1),
  /** Attack and HP cost this many times as much as the other subjects. */
  bonusPrice: 6,
};

export const CONTRACT = {
  levels: 20,
  /** Contract points for drawing the war banner's attributes again, by the number of attributes that are kept. */
  prices: [10, 20, 40, 80, 160],
  /** Attack and HP are each this many times as likely as any other attribute. */
  bonusWeight: 4,
};

/** Meridian points are opened in cycles. Each ends with a breakthrough. */
export const BREAKTHROUGH = { cycles: 10, chance: 6000, bonusPerFailure: 2000 };

/** `findShare`: of the old coins; the rest is for upgrades. */
export const TREASURES = { levels: 20, firstBonus: 100, findShare: 0.35 };

/**
 * Taming the mounts raises attack, HP and defense in steps, and an attempt may fail. `share`: of the mounts' total
 * strength. `spends`: planned costs relative to the income; slightly above 1, because lucky players fail less often and
 * pay less than planned.
 */
export const TAMING = { slots: 3, steps: 90, share: 0.25, spends: 1.07 };

export const SPIRITS = {
  levels: 50,
  slotsOpenAt: [0, 0, 0, 0, 2, 4, 6, 9].map((later) => opensAt.spirits + later),
  /**
   * Average of a typical player's inserted spirits. `qualityStep`: how many times as much attack and HP a spirit gives
   * as one of the quality below.
   */
  qualityAt: piecewiseLinear([
    [opensAt.spirits, 4.6],
    [opensAt.spirits + 10, 5],
    [150, 7],
    [240, 8],
    [CHAPTERS, 8],
  ]),
  qualityStep: 1.12,
  /** Dust, as a share of that from the spirits' trial. */
  fromDismantling: 0.14,
  /** By quality: the chance per wish (a draw in the spirits' lottery), and the dust from dismantling. */
  wished: { 3: 4200, 4: 3000, 5: 1800, 6: 820, 7: 180 },
  dust: { 3: 5, 4: 10, 5: 20, 6: 40, 7: 150, 8: 600 } as Record<number, number>,
  /** After this many wishes without a red spirit (quality 7), the next wish brings one. */
  redAfter: 20,
  trialFloors: 100,
};

export const WASHING = {
  /** How often a slot must have been rerolled to unlock each of its attributes ("lines"). */
  linesOpenAfter: [0, 10, 30, 60, 100],
  stones: (lines: number) => 5 + 5 * lines,
  locks: (kept: number) => 2 ** (kept - 1),
  /**
   * `lineBonus`: on attack, HP, defense or critical damage, per quality of the rerolled attribute. `bonusWeight`: how
   * many times as likely attack and HP are as other attributes.
   */
  lineBonus: 85,
  bonusWeight: 4,
  /** On attack and HP, for each reroll. */
  lastingBonus: 1,
};

/**
 * `piecesShare`: of the feature's strength, given by pieces without upgrades. `dustPerRank`: for dismantling a piece.
 */
export const MAGIC = { levels: 50, piecesShare: 0.45, dustPerRank: 5 };

/** In which a typical player wears magic equipment of a rank, given the summon chances. */
export const magicRankChapter = piecewiseLinear([
  [1, opensAt.magicEquipment],
  [2, opensAt.magicEquipment + 8],
  [4, 155],
  [12, CHAPTERS - 10],
]);

export const DIAMOND_PRICES = {
  ticket: 20,
  magicTicket: 60,
  wish: 80,
  minuteOfResearch: 2,
  talentReset: 100,
  spiritReset: 50,
  careerReset: 1000,
};
