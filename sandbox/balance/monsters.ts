import { damageAt } from "./damage";
import { piecewiseLinear, roundToSignificant } from "./mathFunctions";
import { CHAPTERS, CHAPTERS_IN_FIRST_HOUR, minutesUntil } from "./progressSpeed";
import { defenseAt, hpAt, recoveryAt } from "./strength";

/**
 * `WAVES`: monsters in each wave of a chapter. `BOSS`: compared with a normal monster, the chapter's boss has `attack`
 * times the attack and up to `hp` times the HP. The player must beat it within `seconds`.
 */
export const WAVES = [3, 4, 4];
export const BOSS = { hp: 10, attack: 2.2, seconds: 120 };
const MONSTER_COUNT = WAVES.reduce((sum, count) => sum + count);
/** Per chapter. */
const WALKING_SECONDS = 8;

/** To beat a normal one. */
function secondsPerMonster(chapter: number) {
  const timed = Math.max(1, Math.min(chapter, CHAPTERS_IN_FIRST_HOUR));
  return (60 * (minutesUntil(timed) - minutesUntil(timed - 1)) - WALKING_SECONDS) / (MONSTER_COUNT + BOSS.hp);
}

/** Where on the strength curves a player is, on average, while fighting for a chapter. */
const strengthChapter = (chapter: number) => chapter - 0.5;

/** In other fights, a monster that one hero should beat in `seconds` has `seconds * damageAt(chapter)` HP. */
export const monsterHp = (chapter: number) =>
  roundToSignificant(damageAt(strengthChapter(chapter)) * secondsPerMonster(chapter), 3);

/**
 * How many times the normal HP monsters in waves have. Otherwise they would die too fast: skills hit several at once,
 * and players put everything into attack in the first hour. The values also set the slower pace of the second hour; the
 * benchmark `twoWeeks` shows the effect.
 */
const toughness = piecewiseLinear([
  [0, 1],
  [6, 1],
  [12, 2.7],
  [18, 3.2],
  [22, 4.4],
  [26, 4],
  [28, 2.4],
  [CHAPTERS_IN_FIRST_HOUR, 1.35],
  [35, 2.3],
  [45, 2.3],
  [52, 1.75],
  [CHAPTERS, 1.75],
]);
export const waveHp = (chapter: number) => roundToSignificant(monsterHp(chapter) * toughness(chapter), 3);

/** Against a typical player. Low in the first hour, so that players only begin to fail at bosses after it. */
const maxBossSeconds = piecewiseLinear([
  [0, 68],
  [26, 68],
  [CHAPTERS_IN_FIRST_HOUR - 1, 46],
  [33, 52],
  [50, 88],
  [CHAPTERS, 88],
]);
export const bossHp = (chapter: number) =>
  roundToSignificant(
    monsterHp(chapter) * Math.min(1, maxBossSeconds(chapter) / (BOSS.hp * secondsPerMonster(chapter))),
    3,
  );

/**
 * How long a chapter's monsters attack, added up, in units of the time that the player needs to kill one: the last of n
 * monsters in a wave lives for n units. Each attacks once per second.
 */
const LIFETIMES = WAVES.reduce((sum, count) => sum + (count * (count + 1)) / 2, 0);
/** Of the player's HP, after regeneration. */
const WAVES_COST = 0.25;

/** Monsters that live `lifetimeFactor` times as long as normal ones have less: their total damage is the same. */
export function monsterAttack(chapter: number, lifetimeFactor = 1) {
  const seconds = secondsPerMonster(chapter);
  const damage =
    WAVES_COST * hpAt(strengthChapter(chapter)) +
    MONSTER_COUNT * seconds * recoveryAt(strengthChapter(chapter));
  return roundToSignificant(
    defenseAt(strengthChapter(chapter)) + damage / (LIFETIMES * seconds * lifetimeFactor),
    3,
  );
}

/** Keeps the attack in waves low, so that players who are too weak fail at the boss and not at the waves. */
const MIN_LIFETIME_FACTOR = 2.2;
export const waveAttack = (chapter: number) =>
  monsterAttack(chapter, Math.max(MIN_LIFETIME_FACTOR, toughness(chapter)));
