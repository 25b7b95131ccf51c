/** Strength of the enemies, in relation to a typical player. */
import { piecewiseLinear, roundToSignificant } from "./curves";
import { damageAt } from "./damage";
import { CHAPTERS, FIRST_HOUR, minutesUntil } from "./progressSpeed";
import { defenseAt, hpAt, recoveryAt } from "./strength";

/**
 * Number of monsters in each wave of a chapter, and the boss's HP and attack as multiples of a normal monster's.
 * `seconds`: time limit.
 */
export const WAVES = [3, 4, 4];
export const BOSS = { hp: 10, attack: 2.2, seconds: 120 };
const MONSTERS = WAVES.reduce((sum, count) => sum + count);
/** Seconds of a chapter without fighting, while the hero walks. */
const MARCH = 8;

/** Seconds that a typical player needs per normal monster. Constant after the first hour. */
function secondsPerMonster(chapter: number) {
  const timed = Math.max(1, Math.min(chapter, FIRST_HOUR));
  return (60 * (minutesUntil(timed) - minutesUntil(timed - 1)) - MARCH) / (MONSTERS + BOSS.hp);
}

/** While fighting for a chapter, a player's strength lies halfway between the last chapter and this one. */
const during = (chapter: number) => chapter - 0.5;

/** HP of a normal monster in a chapter. For other fights, use `seconds * damageAt(chapter)`. */
export const monsterHp = (chapter: number) =>
  roundToSignificant(damageAt(during(chapter)) * secondsPerMonster(chapter), 3);

/**
 * Factor for the HP of waves. Skills hit several monsters at once, and players put everything into attack in the first
 * hour, so waves would die too fast. The values also set the slower pace of the second hour; `npm run bench -- week`
 * shows the effect.
 */
const toughness = piecewiseLinear([
  [0, 1],
  [6, 1],
  [12, 2.7],
  [18, 3.2],
  [22, 4.4],
  [26, 4],
  [28, 2.4],
  [FIRST_HOUR, 1.35],
  [35, 2.3],
  [45, 2.3],
  [52, 1.75],
  [CHAPTERS, 1.75],
]);
export const waveHp = (chapter: number) => roundToSignificant(monsterHp(chapter) * toughness(chapter), 3);

/**
 * Maximum seconds that a boss survives against a typical player. Players only begin to fail at bosses after the first
 * hour.
 */
const longestBoss = piecewiseLinear([
  [0, 68],
  [26, 68],
  [FIRST_HOUR - 1, 46],
  [33, 52],
  [50, 88],
  [CHAPTERS, 88],
]);
export const bossHp = (chapter: number) =>
  roundToSignificant(
    monsterHp(chapter) * Math.min(1, longestBoss(chapter) / (BOSS.hp * secondsPerMonster(chapter))),
    3,
  );

/**
 * Total time in which monsters attack, in single lifetimes: in a wave of n, the last one lives n times as long as the
 * first. Each attacks once per second.
 */
const LIFETIMES = WAVES.reduce((sum, count) => sum + (count * (count + 1)) / 2, 0);
/** Share of the player's HP that a chapter's waves take, after regeneration. */
const WAVES_COST = 0.25;

/** Attack of a monster that lives `lasting` times as long as a normal one, so that the total damage stays the same. */
export function monsterAttack(chapter: number, lasting = 1) {
  const seconds = secondsPerMonster(chapter);
  const harm = WAVES_COST * hpAt(during(chapter)) + MONSTERS * seconds * recoveryAt(during(chapter));
  return roundToSignificant(defenseAt(during(chapter)) + harm / (LIFETIMES * seconds * lasting), 3);
}

/**
 * Minimum factor for the lifetime of wave monsters in `monsterAttack`. It keeps their attack low, so that weaker
 * players fail at the boss and not at the waves.
 */
const LEAST_LASTING = 2.2;
export const waveAttack = (chapter: number) =>
  monsterAttack(chapter, Math.max(LEAST_LASTING, toughness(chapter)));
