/**
 * Values of single features: number of levels, waiting times, chances. Prices and effects are computed by
 * `upgradeSteps`. Chances and bonuses are in units of 1/10,000.
 */

import { opensAt } from "./featureUnlocks";
import { FURNACE_SHARE, goldBetween } from "./income";
import { exponentialCurve, piecewiseLinear } from "./mathFunctions";
import { CHAPTERS, TASK_DEMAND } from "./progressSpeed";
import { FURNACE_LEVELS, furnaceChapter } from "./upgradeSteps";

/**
 * Gold that upgrading the furnace from this level costs. It is less than players normally have for it by then, because
 * main tasks require the upgrade; only the last upgrade costs more.
 */
export const furnacePrice = (level: number) =>
  (level < FURNACE_LEVELS - 1 ? TASK_DEMAND : 1.8) *
  FURNACE_SHARE *
  goldBetween(furnaceChapter(level), furnaceChapter(level + 1));

/**
 * Seconds that an upgrade of the furnace takes, by its level: a few at first, under five minutes on the first day,
 * later a night.
 */
export const furnaceSeconds = piecewiseLinear([
  [1, 5],
  [3, 30],
  [9, 240],
  [10, 1200],
  [20, 4 * 3600],
  [FURNACE_LEVELS, 8 * 3600],
]);

/**
 * `levels`: level that a hero must have for each promotion to the next stage. `share`: part of the heroes' total bonus
 * that stages give; the rest comes from levels. Two heroes raise attack, and two raise HP.
 */
export const HERO_STAGES = { levels: [20, 40, 60, 80, 100, 120, 145, 170, 195], share: 0.4 };

export const TALENT_LEVELS = 5;

/**
 * `minutes`: research time by floor of the research tree. It suits players who come once a day: on low floors the daily
 * speed-up items are enough, on high floors the research runs overnight.
 */
export const RESEARCH = {
  levels: 3,
  minutes: (floors: number) => exponentialCurve(2, 480, floors + 1),
  /**
   * The research tree repeats its subjects, beginning with attack and HP. These two cost this many times as much as the
   * others.
   */
  bonusPrice: 6,
};

export const CONTRACT = {
  levels: 20,
  /**
   * Price in contract points of drawing new attributes for the war banner, by the number of attributes that are kept.
   */
  prices: [10, 20, 40, 80, 160],
  /** Attack and HP are each this many times as likely as any other of the war banner's attributes. */
  bonusWeight: 4,
};

/**
 * Meridian points are opened in cycles. Each cycle ends with a breakthrough, which may fail. `chance` is the
 * chance of success in units of 1/10,000, and `bonusPerFailure` is added to it after each failure.
 */
export const BREAKTHROUGH = { cycles: 10, chance: 6000, bonusPerFailure: 2000 };

/**
 * Treasures: `findShare` is the part of the old coins, the currency for treasures, that players spend on finding new
 * ones; the rest is for upgrading them.
 */
export const TREASURES = { levels: 20, firstBonus: 100, findShare: 0.35 };

/**
 * Taming the mounts raises attack, HP and defense in steps, and an attempt may fail. `share`: the part of the mounts'
 * total strength that comes from taming. `spends`: planned costs relative to the income; slightly above 1, because
 * lucky players fail less often and pay less than planned.
 */
export const TAMING = { slots: 3, steps: 90, share: 0.25, spends: 1.07 };

export const SPIRITS = {
  levels: 50,
  slotsOpenAt: [0, 0, 0, 0, 2, 4, 6, 9].map((later) => opensAt.spirits + later),
  /**
   * Average quality of the spirits that a typical player has inserted, by chapter. `qualityStep`: how many times as
   * much attack and HP a spirit gives as one of the quality below.
   */
  qualityAt: piecewiseLinear([
    [opensAt.spirits, 4.6],
    [opensAt.spirits + 10, 5],
    [150, 7],
    [240, 8],
    [CHAPTERS, 8],
  ]),
  qualityStep: 1.12,
  /** Dust that players get from dismantled spirits, as a share of the dust from the spirits' trial. */
  fromDismantling: 0.14,
  /**
   * For each quality of spirits: the chance to get one by a wish (a draw in the spirits' lottery), in units of
   * 1/10,000, and the dust from dismantling one.
   */
  wished: { 3: 4200, 4: 3000, 5: 1800, 6: 820, 7: 180 },
  dust: { 3: 5, 4: 10, 5: 20, 6: 40, 7: 150, 8: 600 } as Record<number, number>,
  /** After this many wishes without a red spirit (quality 7), the next wish brings a red one. */
  redAfter: 20,
  trialFloors: 100,
};

export const WASHING = {
  /**
   * Re-rolled attributes ("lines") of equipment: how often a slot must have been re-rolled to unlock each of its lines.
   */
  linesOpenAfter: [0, 10, 30, 60, 100],
  stones: (lines: number) => 5 + 5 * lines,
  locks: (kept: number) => 2 ** (kept - 1),
  /**
   * Attributes that rerolls give to equipment. `lineBonus`: bonus on attack, HP, defense or critical damage, per
   * quality of the rerolled attribute, in ten-thousandths. `bonusWeight`: how many times as likely attack and HP are as
   * other attributes.
   */
  lineBonus: 85,
  bonusWeight: 4,
  /** Permanent bonus on attack and HP that each re-roll of equipment adds, in units of 1/10,000. */
  lastingBonus: 1,
};

/**
 * Magic equipment: number of upgrade levels; share of the feature's strength that the pieces give without upgrades; and
 * magic dust for dismantling a piece, per rank (there are twelve).
 */
export const MAGIC = { levels: 50, piecesShare: 0.45, dustPerRank: 5 };

/**
 * The chapter in which a typical player wears magic equipment of a rank, given the summon chances. By then the player
 * has reached the level that is needed to wear it.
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
