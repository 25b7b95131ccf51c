export const SECOND_MS = 1000;
export const MINUTE_MS = 60 * SECOND_MS;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;

/** Servers and players live in China's time. */
export const UTC_OFFSET_HOURS = 8;

/** Day 0 was a Thursday. */
const DAYS_AFTER_MONDAY = 3;

/** The number of the day in which a time lies. */
export const dayNumber = (time: number) => Math.floor((time + UTC_OFFSET_HOURS * HOUR_MS) / DAY_MS);

/** The number of the week; each begins with a Monday. */
export const weekNumber = (time: number) => Math.floor((dayNumber(time) + DAYS_AFTER_MONDAY) / 7);

export const startOfDay = (time: number) => dayNumber(time) * DAY_MS - UTC_OFFSET_HOURS * HOUR_MS;

export const nextMidnight = (time: number) => startOfDay(time) + DAY_MS;

export const startOfWeek = (time: number) => nextMonday(time) - 7 * DAY_MS;

/** When the next week begins. */
export const nextMonday = (time: number) =>
  nextMidnight(time) + (6 - ((dayNumber(time) + DAYS_AFTER_MONDAY) % 7)) * DAY_MS;

/** "2024-06-01 08:00:00", as players read it. */
export const formatDateTime = (time: number) =>
  new Date(time).toLocaleString("sv", { timeZone: "Asia/Shanghai" });
