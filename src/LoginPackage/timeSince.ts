import { StringUtil } from "#core";
import { settings } from "../settings";
import { LoginDesc } from "./LoginDesc";

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

/** In the backend's time zone. Returns ms since 1970, or 0 if the date is invalid. */
export function timeOfDate(date: string) {
  const [year, month = 1, day, hour = 0, minute = 0, second = 0] = (date.match(/\d+/g) ?? []).map(Number);
  if (!year || !day) return 0;
  return Date.UTC(year, (month || 1) - 1, day, hour, minute, second) - settings.backendZone * HOUR_MS;
}

/** In the largest unit. A date in the future, caused by differing clocks, counts as a minute ago. */
export function timeSince(date: string, now: number) {
  const time = timeOfDate(date);
  if (!time) return "";
  const elapsed = now - time;
  const [text, count] =
    elapsed >= DAY_MS
      ? [LoginDesc.login_days, elapsed / DAY_MS]
      : elapsed >= HOUR_MS
        ? [LoginDesc.login_hours, elapsed / HOUR_MS]
        : [LoginDesc.login_minutes, Math.max(elapsed / MINUTE_MS, 1)];
  return StringUtil.format(text, Math.floor(count));
}
