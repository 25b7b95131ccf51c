/** Where the computer's fellows stand beside a player on time. */
import { piecewiseLinear } from "./curves";
import { CHAPTERS, chapterAtMinute } from "./pace";

/** In each realm. */
export const BOTS_PER_REALM = 40;

/** The keenest fellow: the minutes that they had played when the realm was founded, and their pace. */
const KEENEST = { headStart: 1200, pace: 1.5 };

/** Their chapter in a realm of so many minutes. It runs on beyond the last, so that the others keep growing. */
export const bestBotChapter = (age: number) => chapterAtMinute(KEENEST.headStart + KEENEST.pace * age);

/** The league's idlest fellow has come this far beside the keenest: its contests open late. */
export const LEAGUE_START = 0.4;

/** From 1, the idlest, they stand at even distances up to the keenest: somebody is just ahead of every player. */
export const botChapterAtPlace = (place: number, keenest: number, start = 0) =>
  Math.min(CHAPTERS, Math.ceil((start + ((1 - start) * place) / BOTS_PER_REALM) * keenest));

/** Chapters between a player who was born beyond all fellows and those who challenge them, from the idlest to the keenest. */
const EQUALS = { behind: 7, ahead: 3 };

export const matchedBotChapter = (place: number, own: number) =>
  own - EQUALS.behind + (place / BOTS_PER_REALM) * (EQUALS.behind + EQUALS.ahead);

/** How a fellow's day in the game is divided. */
export const BOT_SESSIONS = { aDay: 3, minutes: 40 };

/**
 * The hour by which this part of a day's sittings has begun. Of forty fellows one is there late at night, three or four
 * by day, some more at noon, and most after supper.
 */
export const botSessionHour = piecewiseLinear([
  [0, 0],
  [0.03, 1.5],
  [0.1, 7],
  [0.29, 11.5],
  [0.4, 13.5],
  [0.585, 18],
  [0.64, 19],
  [0.925, 22.5],
  [1, 24],
]);
