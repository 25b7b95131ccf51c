import { piecewiseLinear } from "./mathFunctions";
import { CHAPTERS, chapterAtMinute } from "./progressSpeed";

/** Existing realms keep the number with which they were created. */
export const BOTS_PER_REALM = 40;

/** Compared with a typical player. `headStart`: minutes. */
const STRONGEST_BOT = { headStart: 1200, pace: 1.5 };

/** `age`: minutes since the realm was created. Goes beyond the last chapter, so that the other bots keep growing. */
export const bestBotChapter = (age: number) =>
  chapterAtMinute(STRONGEST_BOT.headStart + STRONGEST_BOT.pace * age);

/**
 * All bots of the league have made more than this share of the strongest one's progress. Not 0, because the league's
 * contests unlock late, so all players in them have come far.
 */
export const LEAGUE_START = 0.4;

/**
 * `place`: from 1 (weakest) up. The chapters are evenly spaced, so that players mostly have a bot just ahead of them.
 */
export const botChapterAtPlace = (place: number, bestChapter: number, start = 0) =>
  Math.min(CHAPTERS, Math.ceil((start + ((1 - start) * place) / BOTS_PER_REALM) * bestChapter));

/** In chapters. For test players who start ahead of all bots. */
const MATCHED_OPPONENTS = { behind: 7, ahead: 3 };

export const matchedBotChapter = (place: number, own: number) =>
  own -
  MATCHED_OPPONENTS.behind +
  (place / BOTS_PER_REALM) * (MATCHED_OPPONENTS.behind + MATCHED_OPPONENTS.ahead);

export const BOT_SESSIONS = { aDay: 3, minutes: 40 };

/**
 * The hour by which this share of a day's sessions (0 to 1) has begun. Of forty bots, one or two are online late at
 * night, three to five by day, and six or seven in the evening.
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
