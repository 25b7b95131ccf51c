/** What a player on time makes of their attack in a fight. Chances and bonuses are ten-thousandths. */
import { piecewiseLinear } from "./curves";
import { petSlotsOpenAt, skillSlotsOpenAt } from "./openings";
import { CHAPTERS, FIRST_HOUR } from "./pace";
import { attackAt } from "./strength";

/** Critical hits, double hits and dodging stay below this from all sources together. */
export const MOST_CHANCE = 6000;

/** What the systems give besides attack, life and defense. */
export const SECONDARY_ATTRIBUTES = {
  /** For each level. */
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
  /** A special attribute of a piece by its quality, and of a magic piece by its rank. */
  piece: { first: 20, step: 15 },
  magicPiece: { first: 30, step: 6 },
  /** A gem of critical hits for each of its levels, and a washed line for each step of its quality. */
  gem: 6,
  washedLine: 30,
  /** The most of a contract's line. */
  contractLine: 600,
  /** For each ten levels: the mount's dodging, the hidden weapon's critical damage, the back decoration's counters. */
  companion: { mount: 60, hiddenWeapon: 400, backDecoration: 80 },
};

/** What the knacks come to: the hero's own blows of a second against a boss, as a multiple of the attack. */
const blowsAt = piecewiseLinear([
  [0, 0.95],
  [FIRST_HOUR, 1.1],
  [100, 1.85],
  [130, 2.8],
  [200, 5.3],
  [CHAPTERS, 11.5],
]);

/** What the worn skills together, and the pets together, add to the hero's own blows once they have three slots. */
export const SKILL_DAMAGE = 0.25;
export const PET_DAMAGE = 0.25;
const FULL_FROM_SLOTS = 3;
/** The same of the career's skills, and of those that companions, treasures and magic pieces bring. */
const othersAt = piecewiseLinear([
  [0, 0.1],
  [FIRST_HOUR, 0.12],
  [130, 0.28],
  [CHAPTERS, 0.24],
]);

/** Percent of the attack that a worn skill, or a pet, deals in a second at its first level, and the percent more for each level. */
export const skillDamageRate = { of: (quality: number) => 8 + 0.5 * quality, growth: 2 };
export const petDamageRate = { of: (quality: number) => 6.5 + 0.6 * quality, growth: 3.5 };

const filled = (slotsOpenAt: number[], chapter: number) =>
  Math.min(1, slotsOpenAt.filter((opens) => opens < chapter).length / FULL_FROM_SLOTS);

/** What skills, pets and the rest add to the hero's own blows at a chapter. */
const helpersAt = (chapter: number) => ({
  skills: SKILL_DAMAGE * filled(skillSlotsOpenAt, chapter),
  pets: PET_DAMAGE * filled(petSlotsOpenAt, chapter),
  others: othersAt(chapter),
});

/** All the damage of a second. */
export function damageAt(chapter: number) {
  const { skills, pets, others } = helpersAt(chapter);
  return attackAt(chapter) * blowsAt(chapter) * (1 + skills + pets + others);
}
