import { oneTo, piecewiseLinear } from "./mathFunctions";

export const CHAPTERS = 300;
export const PLAYER_LEVELS = 200;
/** Up to here, strength and gold grow much faster than later. */
export const CHAPTERS_IN_FIRST_HOUR = 30;

const MINUTES_AN_HOUR = 60;
export const MINUTES_A_DAY = 24 * MINUTES_AN_HOUR;

const firstHourMinutes = (chapter: number) => 0.4 * chapter ** 1.5;

const milestones = [
  { chapter: CHAPTERS_IN_FIRST_HOUR, level: 60, minutes: firstHourMinutes(CHAPTERS_IN_FIRST_HOUR) },
  { chapter: 40, level: 65, minutes: 2 * MINUTES_AN_HOUR },
  { chapter: 55, level: 72, minutes: MINUTES_A_DAY },
  { chapter: 70, level: 80, minutes: 2 * MINUTES_A_DAY },
  { chapter: 100, level: 95, minutes: 4 * MINUTES_A_DAY },
  { chapter: 130, level: 110, minutes: 7 * MINUTES_A_DAY },
  { chapter: 180, level: 135, minutes: 14 * MINUTES_A_DAY },
  { chapter: 240, level: 165, minutes: 30 * MINUTES_A_DAY },
  { chapter: CHAPTERS, level: 195, minutes: 60 * MINUTES_A_DAY },
];

const laterMinutes = piecewiseLinear(milestones.map(({ chapter, minutes }) => [chapter, minutes]));

/** Until a typical player wins the chapter, including time away from the game. */
export const minutesUntil = (chapter: number) =>
  chapter <= CHAPTERS_IN_FIRST_HOUR ? firstHourMinutes(Math.max(0, chapter)) : laterMinutes(chapter);

export const chapterAtMinute = piecewiseLinear(
  oneTo(CHAPTERS).map((chapter) => [minutesUntil(chapter), chapter]),
);

const levels = piecewiseLinear([
  [0, 0],
  ...milestones.map(({ chapter, level }) => [chapter, level] as const),
]);

/** After winning the chapter. */
export const levelAt = (chapter: number) => Math.min(PLAYER_LEVELS, Math.max(1, Math.floor(levels(chapter))));
export const chapterAtLevel = piecewiseLinear([
  [0, 0],
  ...milestones.map(({ chapter, level }) => [level, chapter] as const),
]);

export const FIRST_DAY_PLAY_MINUTES = 2 * MINUTES_AN_HOUR;
export const DAILY_PLAY_MINUTES = 30;
export const MAX_IDLE_MINUTES = 12 * MINUTES_AN_HOUR;

/** By which research raises the number of items from idle time. */
export const idleItemFactorAt = piecewiseLinear([
  [0, 1],
  [CHAPTERS, 1.18],
]);

/** In minutes. `idle`: for which idle income has been collected. */
export function timeUntil(chapter: number) {
  const minutes = minutesUntil(chapter);
  const days = Math.max(0, minutes - FIRST_DAY_PLAY_MINUTES) / MINUTES_A_DAY;
  return {
    played: Math.min(minutes, FIRST_DAY_PLAY_MINUTES) + days * DAILY_PLAY_MINUTES,
    idle: days * MAX_IDLE_MINUTES,
  };
}

const progressAt = (chapter: number) => ({ chapter, level: levelAt(chapter) });

export const READY_MADE_PLAYERS = {
  fresh: progressAt(0),
  tenMinutes: progressAt(8),
  oneHour: progressAt(28),
  everything: progressAt(CHAPTERS),
};

/** The last one is to win the chapter. */
export const TASKS_PER_CHAPTER = 3;
export const taskAfter = (chapter: number) => TASKS_PER_CHAPTER * chapter + 1;
/** What a main task requires, as a share of what a typical player has reached by then. */
export const TASK_DEMAND = 0.8;
