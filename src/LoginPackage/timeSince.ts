import { StringUtil } from "#core";
import { settings } from "../settings";
import { LoginDesc } from "./LoginDesc";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** When a date was, as the backend's clock shows it: its numbers from the year on, between whatever signs. 0 for none. */
export function timeOfDate(date: string) {
  const [year, month = 1, day, hour = 0, minute = 0, second = 0] = (date.match(/\d+/g) ?? []).map(Number);
  if (!year || !day) return 0;
  return Date.UTC(year, (month || 1) - 1, day, hour, minute, second) - settings.backendZone * HOUR;
}

/** How long ago a date was, in its largest unit; what lies ahead, by clocks that differ, counts as a minute ago. */
export function timeSince(date: string, now: number) {
  const time = timeOfDate(date);
  if (!time) return "";
  const elapsed = now - time;
  const [text, count] =
    elapsed >= DAY
      ? [LoginDesc.login_days, elapsed / DAY]
      : elapsed >= HOUR
        ? [LoginDesc.login_hours, elapsed / HOUR]
        : [LoginDesc.login_minutes, Math.max(elapsed / MINUTE, 1)];
  return StringUtil.format(text, Math.floor(count));
}
