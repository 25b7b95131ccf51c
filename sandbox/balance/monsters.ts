/** What the monsters set against a player on time. */
import { piecewiseLinear, roundToSignificant } from "./curves";
import { damageAt } from "./damage";
import { CHAPTERS, FIRST_HOUR, minutesUntil } from "./pace";
import { defenseAt, hpAt, recoveryAt } from "./strength";

/** A chapter's waves, and what its boss is worth in common monsters. */
export const WAVES = [3, 4, 4];
export const BOSS = { hp: 10, attack: 2.2, seconds: 120 };
const MONSTERS = WAVES.reduce((sum, count) => sum + count);
/** Seconds of a chapter in which nobody fights. */
const MARCH = 8;

/** Seconds that a player on time needs for a common monster. After the first hour fights get no longer. */
function secondsPerMonster(chapter: number) {
  const timed = Math.max(1, Math.min(chapter, FIRST_HOUR));
  return (60 * (minutesUntil(timed) - minutesUntil(timed - 1)) - MARCH) / (MONSTERS + BOSS.hp);
}

/** A chapter is fought on the way from the strength of the one before to its own. */
const during = (chapter: number) => chapter - 0.5;

/** A common monster that suits a player on time. Other fights scale it: a foe that lasts 20 s has `20 * damageAt(c)`. */
export const monsterHp = (chapter: number) =>
  roundToSignificant(damageAt(during(chapter)) * secondsPerMonster(chapter), 3);

/**
 * Waves fall sooner than single blows would have it: skills strike whole ranks, and in the first hour players put all they have
 * into attack, until strength has to grow fastest at its end. Their monsters have so many times the hit points, which also
 * sets the slower pace of the second hour. `npm run bench -- week` shows what comes of it.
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

/** Seconds for which a boss stands against a player on time, at most. It becomes a wall only after the first hour. */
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

/** Beaten one by one, the monsters of the waves together live as long as 26 single ones, and strike once a second. */
const LIFETIMES = WAVES.reduce((sum, count) => sum + (count * (count + 1)) / 2, 0);
/** The part of the player's hit points that the waves cost, beyond what comes back meanwhile. */
const WAVES_COST = 0.25;

/** The blow of a monster that lives so many times as long as a common one would, for the same harm in all. */
export function monsterAttack(chapter: number, lasting = 1) {
  const seconds = secondsPerMonster(chapter);
  const harm = WAVES_COST * hpAt(during(chapter)) + MONSTERS * seconds * recoveryAt(during(chapter));
  return roundToSignificant(defenseAt(during(chapter)) + harm / (LIFETIMES * seconds * lasting), 3);
}

/** Who is behind needs longer for the waves, and is to be stopped by the boss, not by them: they are reckoned to last so many times as long at least. */
const LEAST_LASTING = 2.2;
export const waveAttack = (chapter: number) =>
  monsterAttack(chapter, Math.max(LEAST_LASTING, toughness(chapter)));
