/** Levels of eight attributes, bought with gold. */

import { SECONDARY_ATTRIBUTES } from "./damage";
import { FURNACE_SHARE, goldBetween, incomePerDay, qiPerTraining, STARTING_RESOURCES } from "./income";
import { oneTo, piecewiseLinear, roundToSignificant } from "./mathFunctions";
import { CHAPTERS } from "./progressSpeed";
import { pointsOf, recoveryAt } from "./strength";
import { SPARE_DAYS } from "./upgradeSteps";

/** `long` for attack, HP and regeneration, `short` for all other attributes. */
export const TRAINING_LEVELS = { long: 3000, short: 300 };
type Length = keyof typeof TRAINING_LEVELS;

/**
 * Strength grows fast in chapters 18 to 30, so attack, HP and regeneration get more levels per chapter there. Otherwise
 * each of these levels would add more than a later one.
 */
const milestones: Record<Length, [chapter: number, level: number][]> = {
  long: [
    [0, 1],
    [18, 181],
    [22, 241],
    [26, 321],
    [30, 441],
    [55, 601],
    [CHAPTERS, TRAINING_LEVELS.long],
  ],
  short: [
    [0, 1],
    [CHAPTERS, TRAINING_LEVELS.short],
  ],
};

export const trainingLevelAt = (length: Length, chapter: number) =>
  Math.min(TRAINING_LEVELS[length], Math.floor(piecewiseLinear(milestones[length])(chapter)));
const chapterOfLevel = (length: Length) =>
  piecewiseLinear(milestones[length].map(([chapter, level]) => [level, chapter]));

interface TrainingPlan {
  length: Length;
  /** Of the gold for training. */
  share: number;
  /** What training has given a typical player by a chapter. */
  total: (chapter: number) => number;
}

const secondaryAttribute = (perLevel: number): TrainingPlan => ({
  length: "short",
  share: 0.06,
  total: (chapter) => perLevel * chapter,
});

const trainingPlans = {
  attack: { length: "long", share: 0.3, total: (chapter) => pointsOf("training", chapter).attack },
  hp: { length: "long", share: 0.3, total: (chapter) => pointsOf("training", chapter).hp },
  hpRecover: { length: "long", share: 0.1, total: recoveryAt },
  crit: secondaryAttribute(SECONDARY_ATTRIBUTES.training.crit),
  critDamage: secondaryAttribute(SECONDARY_ATTRIBUTES.training.critDamage),
  doubleAttack: secondaryAttribute(SECONDARY_ATTRIBUTES.training.doubleAttack),
  tribleAttack: secondaryAttribute(SECONDARY_ATTRIBUTES.training.tribleAttack),
  attackSpeed: secondaryAttribute(SECONDARY_ATTRIBUTES.training.attackSpeed),
} satisfies Record<string, TrainingPlan>;

export type TrainedAttribute = keyof typeof trainingPlans;
export const TRAINED_ATTRIBUTES = Object.keys(trainingPlans) as TrainedAttribute[];
export const trainingLengthOf = (attribute: TrainedAttribute) => trainingPlans[attribute].length;

/** Levels in each price band. */
const BANDS = { long: 20, short: 5 };
/** So that a new player can pay for two levels. */
const MIN_PRICE = STARTING_RESOURCES.gold / 2;
/** Within one price band. If income jumps, as after the first night, the price follows in later bands. */
const MAX_PRICE_GROWTH = { long: 2, short: 3 };

/**
 * Within a band the price grows by the same factor with each level, from `price` to `nextPrice`. `gain` (of the
 * attribute) and `qi` are per level.
 */
export function trainingBands(attribute: TrainedAttribute) {
  const { length, share, total } = trainingPlans[attribute];
  const [levels, size, chapterOf] = [TRAINING_LEVELS[length], BANDS[length], chapterOfLevel(length)];
  const part = share * (1 - FURNACE_SHARE);
  const goldBy = (level: number) => part * goldBetween(0, chapterOf(level));
  let [price, gain, paid, given] = [MIN_PRICE, 1, 0, 0];
  return oneTo(levels / size).map((number) => {
    const [minLevel, next] = [(number - 1) * size + 1, number * size + 1];
    // `due`: what a level at the end of this band should cost, so that players spend the gold planned for the `size`
    // levels around it, and half of the planned gold that earlier bands have left unspent (`owed`).
    const owed = goldBy(minLevel) - paid;
    const spare = next > levels ? part * SPARE_DAYS * incomePerDay("gold", CHAPTERS) : 0;
    const due = (goldBy(next + size / 2) - goldBy(next - size / 2) + owed / 2 + spare) / size;
    const nextPrice = roundToSignificant(Math.max(price, Math.min(due, MAX_PRICE_GROWTH[length] * price)));
    gain = roundToSignificant(Math.max(gain, (total(chapterOf(next)) - given) / size));
    const band = { minLevel, size, price, nextPrice, gain, qi: qiPerTraining(chapterOf(minLevel)) };
    paid += size * Math.sqrt(price * nextPrice);
    given += size * gain;
    price = nextPrice;
    return band;
  });
}
