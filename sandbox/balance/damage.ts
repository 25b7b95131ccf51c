/** Damage of a typical player in a fight. Chances and bonuses are in units of 1/10,000. */
import { piecewiseLinear } from "./curves";
import { petSlotsOpenAt, skillSlotsOpenAt } from "./featureUnlocks";
import { CHAPTERS, FIRST_HOUR } from "./progressSpeed";
import { attackAt } from "./strength";

/** Maximum chance of critical hits, of double hits and of dodging, from all sources together. */
export const MOST_CHANCE = 6000;

/** Secondary attributes that features give, besides attack, HP and defense. */
export const SECONDARY_ATTRIBUTES = {
  /** Attributes per training level. */
  training: { crit: 6, critDamage: 40, doubleAttack: 7, tribleAttack: 4, attackSpeed: 15 },
  talent: {
    defenseAcc: 20,
    crit: 10,
    dodge: 10,
    hit: 10,
    hurtAdd: 30,
    critDamage: 60,
    hurtReduce: 30,
    skillAddHurt: 60,
    bossDamage: 30,
    petDamageAdd: 60,
  },
  research: { crit: 20, critDamage: 100 },
  /** Special attribute of a piece of equipment by its quality, and of a magic piece by its rank. */
  piece: { first: 20, step: 15 },
  magicPiece: { first: 30, step: 6 },
  /** Critical chance per gem level, and attribute per quality step of a re-rolled line. */
  gem: 6,
  washedLine: 30,
  /** Maximum value of a contract's line. */
  contractLine: 600,
  /**
   * Per ten levels: dodging from the mount, critical damage from the hidden weapon, counterattacks from the back
   * decoration.
   */
  companion: { mount: 60, hiddenWeapon: 400, backDecoration: 80 },
};

/**
 * Damage per second of the hero's own hits against a boss, as a multiple of the attack. Includes secondary attributes
 * such as critical hits.
 */
const blowsAt = piecewiseLinear([
  [0, 0.95],
  [FIRST_HOUR, 1.1],
  [100, 1.85],
  [130, 2.8],
  [200, 5.3],
  [CHAPTERS, 11.5],
]);

/** Damage that all equipped skills add to the hero's own, and that all pets add, once three slots are open. */
export const SKILL_DAMAGE = 0.25;
export const PET_DAMAGE = 0.25;
const FULL_FROM_SLOTS = 3;
/** Damage added by the career's skills and by skills from companions, treasures and magic pieces. */
const othersAt = piecewiseLinear([
  [0, 0.1],
  [FIRST_HOUR, 0.12],
  [130, 0.28],
  [CHAPTERS, 0.24],
]);

/**
 * Damage per second of one skill or pet at its first level, in percent of the attack, and the increase per level in
 * percent.
 */
export const skillDamageRate = { of: (quality: number) => 8 + 0.5 * quality, growth: 2 };
export const petDamageRate = { of: (quality: number) => 6.5 + 0.6 * quality, growth: 3.5 };

const filled = (slotsOpenAt: number[], chapter: number) =>
  Math.min(1, slotsOpenAt.filter((opens) => opens < chapter).length / FULL_FROM_SLOTS);

/** Damage that skills, pets and other sources add to the hero's own hits in a chapter, as shares of those. */
const helpersAt = (chapter: number) => ({
  skills: SKILL_DAMAGE * filled(skillSlotsOpenAt, chapter),
  pets: PET_DAMAGE * filled(petSlotsOpenAt, chapter),
  others: othersAt(chapter),
});

/** Total damage per second of a typical player. */
export function damageAt(chapter: number) {
  const { skills, pets, others } = helpersAt(chapter);
  return attackAt(chapter) * blowsAt(chapter) * (1 + skills + pets + others);
}
