export const SECOND_MS = 1000;
export const MINUTE_MS = 60 * SECOND_MS;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;

/** China's: for all players, the game's days begin at midnight there. */
export const UTC_OFFSET_HOURS = 8;

/** Day number 0, 1 January 1970, was a Thursday. */
const DAYS_AFTER_MONDAY = 3;

export const dayNumber = (time: number) => Math.floor((time + UTC_OFFSET_HOURS * HOUR_MS) / DAY_MS);

export const weekNumber = (time: number) => Math.floor((dayNumber(time) + DAYS_AFTER_MONDAY) / 7);

export const startOfDay = (time: number) => dayNumber(time) * DAY_MS - UTC_OFFSET_HOURS * HOUR_MS;

export const nextMidnight = (time: number) => startOfDay(time) + DAY_MS;

export const startOfWeek = (time: number) => nextMonday(time) - 7 * DAY_MS;

export const nextMonday = (time: number) =>
  nextMidnight(time) + (6 - ((dayNumber(time) + DAYS_AFTER_MONDAY) % 7)) * DAY_MS;

/** Such as "2024-06-01 08:00:00". */
export const formatDateTime = (time: number) =>
  new Date(time).toLocaleString("sv", { timeZone: "Asia/Shanghai" });

/** For the machine's log. */
export const formatLocalTime = (time: number) => new Date(time).toLocaleString("sv");
