import { dayNumber, startOfDay } from "../core/time";
import type { PlayerRecord } from "../Store";

/** Adds a stay in the game, by its first and last millisecond. */
export function countOnlineTime(record: PlayerRecord, from: number, to: number) {
  record.online = {
    total: (record.online?.total ?? 0) + to - from,
    today: onlineToday(record, to) + to - Math.max(from, startOfDay(to)),
    until: to,
  };
}

/** Milliseconds of earlier stays that fall on the day of `now`. */
export function onlineToday({ online }: PlayerRecord, now: number) {
  return online && dayNumber(online.until) === dayNumber(now) ? online.today : 0;
}
