// When something was said, in words. Dates are those of the device's calendar.
import { ModelManager, TimeLib } from "#game";

const tokens: Record<string, (date: Date) => number> = {
  m: (date) => date.getMonth() + 1,
  d: (date) => date.getDate(),
  H: (date) => date.getHours(),
  M: (date) => date.getMinutes(),
  S: (date) => date.getSeconds(),
  w: (date) => date.getDay(),
  X: (date) => date.getMilliseconds(),
};

/** Fills a pattern such as "%Y-%m-%d %H:%M:%S", each token once. A text that is a number becomes one. */
export function date(pattern: string, seconds: number): string | number {
  const then = new Date(seconds * 1000);
  let text = pattern.replace("%Y", String(then.getFullYear()));
  for (const [token, part] of Object.entries(tokens))
    text = text.replace(`%${token}`, String(Math.max(0, part(then))).padStart(2, "0"));
  return text.trim() === "" || Number.isNaN(Number(text)) ? text : Number(text);
}

export const msToString = (ms: number, pattern = TimeLib.format_normal) =>
  date(pattern, Math.floor(ms / 1000));

/** The hour, and before today the day too. */
export function getChatTime(ms: number) {
  const isToday = TimeLib.DifDate(ms, ModelManager.ServerTimeModel.getServerTimeMS()) < 1;
  return String(msToString(ms, isToday ? "%H:%M" : "%Y-%m-%d %H:%M"));
}
