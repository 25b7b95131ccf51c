/** Chances and bonuses are in units of 1/10,000. */

import { petSlotsOpenAt, skillSlotsOpenAt } from "./featureUnlocks";
import { piecewiseLinear } from "./mathFunctions";
import { CHAPTERS, CHAPTERS_IN_FIRST_HOUR } from "./progressSpeed";
import { attackAt } from "./strength";

/** A typical player's chances of critical hits, double hits and dodging are planned to stay below this. */
export const MAX_CHANCE = 6000;

/** Given besides attack, HP and base defense, by feature. For `training`, `talent` and `research`: per level. */
export const SECONDARY_ATTRIBUTES = {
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
  /** Base value of a special attribute: `first`, plus `step` per quality of equipment, or rank of magic equipment. */
  piece: { first: 20, step: 15 },
  magicPiece: { first: 30, step: 6 },
  /**
   * `gem`: critical hit chance per gem level. `washedLine`: per quality of an attribute that rerolling gives to an
   * equipment slot, except for the attributes of `WASHING.lineBonus`.
   */
  gem: 6,
  washedLine: 30,
  /** Maximum of a war banner's ("contract") attribute that raises neither attack nor HP nor critical damage. */
  contractAttribute: 600,
  /**
   * Per ten levels: dodging from the mount, critical damage from the hidden weapon, counterattacks from the back
   * decoration.
   */
  companion: { mount: 60, hiddenWeapon: 400, backDecoration: 80 },
};

/**
 * The hero's own hits against a boss, per second, as a multiple of the attack. Includes secondary attributes such as
 * critical hits.
 */
const ownDamageAt = piecewiseLinear([
  [0, 0.95],
  [CHAPTERS_IN_FIRST_HOUR, 1.1],
  [100, 1.85],
  [130, 2.8],
  [200, 5.3],
  [CHAPTERS, 11.5],
]);

/** Added by all equipped skills, and by all pets, as shares of the hero's own damage. */
export const SKILL_DAMAGE = 0.25;
export const PET_DAMAGE = 0.25;
const SLOTS_FOR_FULL_DAMAGE = 3;
/** Skills that come from the career, companions, treasures and magic equipment, as a share of the hero's own damage. */
const othersAt = piecewiseLinear([
  [0, 0.1],
  [CHAPTERS_IN_FIRST_HOUR, 0.12],
  [130, 0.28],
  [CHAPTERS, 0.24],
]);

/** `of`: damage per second at the first level, in percent of the hero's attack. `growth`: percent per level. */
export const skillDamageRate = { of: (quality: number) => 8 + 0.5 * quality, growth: 2 };
export const petDamageRate = { of: (quality: number) => 6.5 + 0.6 * quality, growth: 3.5 };

const filled = (slotsOpenAt: number[], chapter: number) =>
  Math.min(1, slotsOpenAt.filter((opens) => opens < chapter).length / SLOTS_FOR_FULL_DAMAGE);

const helpersAt = (chapter: number) => ({
  skills: SKILL_DAMAGE * filled(skillSlotsOpenAt, chapter),
  pets: PET_DAMAGE * filled(petSlotsOpenAt, chapter),
  others: othersAt(chapter),
});

/** Per second. */
export function damageAt(chapter: number) {
  const { skills, pets, others } = helpersAt(chapter);
  return attackAt(chapter) * ownDamageAt(chapter) * (1 + skills + pets + others);
}
