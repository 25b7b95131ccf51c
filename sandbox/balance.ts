/**
 * The balance sheet: how a player's first days go. Tables and rules take their numbers from here; change a
 * line, and everything that leans on it follows.
 *
 * A curve names its value at the first and at the last step and grows by the same share in between.
 */

/** Chapters that are written out; a player who keeps going wins the last one after about an hour. */
export const CHAPTERS = 30;
/** Levels that a player reaches in that hour: two for each chapter. */
export const LEVELS = 2 * CHAPTERS;

/** Minutes of play until a chapter is won: seconds for the first ones, over two minutes for the last. */
export const minutesUntil = (chapter: number) => 0.4 * chapter ** 1.5;

/** What a minute brings while the game is open. */
export const goldPerMinute = curve(240, 36_000, CHAPTERS);
export const staminaPerMinute = 12;
export const experiencePerMinute = 100;
/** The part of the online income that is earned while the game is closed. */
export const OFFLINE_SHARE = 0.6;

/** What a player of a level should have, so that chapters at that level take as long as they should. */
export const heroAttack = curve(30, 90_000, LEVELS);
export const heroHp = curve(300, 900_000, LEVELS);
export const heroDefense = curve(2, 3000, LEVELS);

/**
 * Seconds that such a player has for each monster of a chapter. Eleven come in three waves, then a boss with the hit
 * points of ten; eight seconds go by between them.
 */
const secondsPerMonster = (chapter: number) =>
  (60 * (minutesUntil(chapter) - minutesUntil(chapter - 1)) - 8) / 21;

/** A player strikes once a second, and skills and luck add a quarter. */
export const monsterHp = (chapter: number) =>
  rounded(1.25 * heroAttack(2 * chapter) * secondsPerMonster(chapter));

/**
 * The waves strike 26 times in the time that one monster takes, and cost a quarter of the player's hit points. The boss
 * hits three times as hard.
 */
export const monsterAttack = (chapter: number) =>
  rounded(heroDefense(2 * chapter) + heroHp(2 * chapter) / 4 / (26 * secondsPerMonster(chapter)));

/** Where a player's strength comes from. */
export const shares = { training: 0.4, equipment: 0.35, skills: 0.1, grade: 0.1, talents: 0.05 };

/** The part of the gold that the furnace takes; the rest goes into training. */
export const FURNACE_SHARE = 0.4;

/** Gold that comes in while a player gets from one chapter to another. */
export const goldBetween = (from: number, to: number) =>
  (minutesUntil(to) - minutesUntil(from)) * goldPerMinute((from + to) / 2);

/** Each quality is worth this much more than the one below. */
export const QUALITY_STEP = 1.25;

/**
 * Chances of the qualities 1 to `qualities`, together `whole`. `luck` is the quality that comes most often;
 * each one above it is three times rarer than the last, and those far below it stay away.
 */
export function chances(luck: number, qualities: number, whole: number) {
  const weights = Array.from({ length: qualities }, (_, i) => 3 ** -Math.abs(i + 1 - luck));
  const sum = weights.reduce((total, weight) => total + weight);
  const shares = weights.map((weight) => Math.floor((whole * weight) / sum));
  const rest = whole - shares.reduce((total, share) => total + share);
  shares[Math.min(qualities, Math.max(1, Math.round(luck))) - 1] += rest;
  return shares;
}

export function curve(first: number, last: number, steps: number) {
  const growth = (last / first) ** (1 / (steps - 1));
  return (step: number) => rounded(first * growth ** (step - 1));
}

/** Two digits that count, so that people can read and compare prices. */
export function rounded(value: number) {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(value)) - 1);
  return Math.round(value / unit) * unit;
}
