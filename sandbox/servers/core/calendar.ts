export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Servers and players live in China's time. */
export const HOURS_AHEAD = 8;

/** Day 0 was a Thursday. */
const DAYS_AFTER_MONDAY = 3;

/** The number of the day in which a time lies. */
export const dayOf = (time: number) => Math.floor((time + HOURS_AHEAD * HOUR) / DAY);

/** The number of the week; each begins with a Monday. */
export const weekOf = (time: number) => Math.floor((dayOf(time) + DAYS_AFTER_MONDAY) / 7);

export const startOfDay = (time: number) => dayOf(time) * DAY - HOURS_AHEAD * HOUR;

export const nextMidnight = (time: number) => startOfDay(time) + DAY;

export const startOfWeek = (time: number) => nextMonday(time) - 7 * DAY;

/** When the next week begins. */
export const nextMonday = (time: number) =>
  nextMidnight(time) + (6 - ((dayOf(time) + DAYS_AFTER_MONDAY) % 7)) * DAY;

/** "2024-06-01 08:00:00", as players read it. */
export const wordTime = (time: number) => new Date(time).toLocaleString("sv", { timeZone: "Asia/Shanghai" });
