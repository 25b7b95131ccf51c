// All times are in the device's time zone.
import { ModelManager, TimeLib } from "#game";

export function date(pattern: string, seconds: number): string | number {
  const text = TimeLib.dateText(1000 * seconds, pattern);
  // "2024" becomes 2024, while "17:30" stays text. The blank check is needed because Number("") is
  // 0.
  return text.trim() === "" || Number.isNaN(Number(text)) ? text : Number(text);
}

export const msToString = (ms: number, pattern = TimeLib.format_normal) =>
  date(pattern, Math.floor(ms / 1000));

export function getChatTime(ms: number) {
  // Both times go through the same pattern, so comparing the two texts compares calendar days, not
  // elapsed hours.
  const [today, day] = [ModelManager.ServerTimeModel.getServerTimeMS(), ms].map((time) =>
    msToString(time, "%Y-%m-%d"),
  );
  const clock = msToString(ms, "%H:%M");
  return day === today ? String(clock) : `${day} ${clock}`;
}
