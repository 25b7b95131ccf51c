/** How far the game reaches, and when a player on time gets there. */
import { oneTo, piecewiseLinear } from "./curves";

export const CHAPTERS = 300;
export const PLAYER_LEVELS = 200;
/** The chapters of the first hour, in which everything grows fast. */
export const FIRST_HOUR = 30;

const HOUR = 60;
export const MINUTES_A_DAY = 24 * HOUR;

const firstHour = (chapter: number) => 0.4 * chapter ** 1.5;

const milestones = [
  { chapter: FIRST_HOUR, level: 60, minutes: firstHour(FIRST_HOUR) },
  { chapter: 40, level: 65, minutes: 2 * HOUR },
  { chapter: 55, level: 72, minutes: MINUTES_A_DAY },
  { chapter: 70, level: 80, minutes: 2 * MINUTES_A_DAY },
  { chapter: 100, level: 95, minutes: 4 * MINUTES_A_DAY },
  { chapter: 130, level: 110, minutes: 7 * MINUTES_A_DAY },
  { chapter: 180, level: 135, minutes: 14 * MINUTES_A_DAY },
  { chapter: 240, level: 165, minutes: 30 * MINUTES_A_DAY },
  { chapter: CHAPTERS, level: 195, minutes: 60 * MINUTES_A_DAY },
];

const later = piecewiseLinear(milestones.map(({ chapter, minutes }) => [chapter, minutes]));

/** Minutes on the clock from the first tap until a chapter is won. */
export const minutesUntil = (chapter: number) =>
  chapter <= FIRST_HOUR ? firstHour(Math.max(0, chapter)) : later(chapter);

/** The other way round: how far a player is after so many minutes. */
export const chapterAtMinute = piecewiseLinear(
  oneTo(CHAPTERS).map((chapter) => [minutesUntil(chapter), chapter]),
);

const levels = piecewiseLinear([
  [0, 0],
  ...milestones.map(({ chapter, level }) => [chapter, level] as const),
]);

/** The level of a player who has won a chapter, and the other way round. */
export const levelAt = (chapter: number) => Math.min(PLAYER_LEVELS, Math.max(1, Math.floor(levels(chapter))));
export const chapterAtLevel = piecewiseLinear([
  [0, 0],
  ...milestones.map(({ chapter, level }) => [level, chapter] as const),
]);

/** Minutes of the first sitting, and of each day's after it. */
export const FIRST_DAY_PLAY_MINUTES = 2 * HOUR;
export const DAILY_PLAY_MINUTES = 30;
/** Idle income gathers for so many minutes. */
export const MAX_IDLE_MINUTES = 12 * HOUR;

/** Research makes idle time bring so many times the things. */
export const idleStudiedAt = piecewiseLinear([
  [0, 1],
  [CHAPTERS, 1.18],
]);

/** Of the time until a chapter is won: the minutes played, and the minutes for which idle income was collected. */
export function timeUntil(chapter: number) {
  const minutes = minutesUntil(chapter);
  const days = Math.max(0, minutes - FIRST_DAY_PLAY_MINUTES) / MINUTES_A_DAY;
  return {
    played: Math.min(minutes, FIRST_DAY_PLAY_MINUTES) + days * DAILY_PLAY_MINUTES,
    idle: days * MAX_IDLE_MINUTES,
  };
}

const having = (chapter: number) => ({ chapter, level: levelAt(chapter) });

/** The sandbox's ready-made players: chapters won, and level. */
export const READY_MADE_PLAYERS = {
  fresh: having(0),
  tenMinutes: having(8),
  oneHour: having(28),
  everything: having(CHAPTERS),
};

/** Each chapter has three main tasks; the last one is to win it. */
export const TASKS_PER_CHAPTER = 3;
/** The task that a player has in hand once a chapter's last one is claimed. */
export const taskAfter = (chapter: number) => TASKS_PER_CHAPTER * chapter + 1;
/** A task asks for this part of what a player on time has. */
export const TASK_DEMAND = 0.8;
