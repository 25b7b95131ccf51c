/**
 * Units in seconds, with helpers that split a duration and write it as a clock.
 */
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/**
 * 90061 seconds give 1 for day, hour, min and sec, but 25 totalHours. Negative or unreadable input
 * counts as 0.
 */
export function splitDuration(seconds: number) {
  const whole = Math.max(Math.floor(Number(seconds) || 0), 0);
  return {
    day: Math.floor(whole / DAY),
    hour: Math.floor(whole / HOUR) % 24,
    min: Math.floor(whole / MINUTE) % 60,
    sec: whole % MINUTE,
    totalHours: Math.floor(whole / HOUR),
  };
}

export function clockText(...parts: number[]) {
  return parts.map((part) => String(part).padStart(2, "0")).join(":");
}
