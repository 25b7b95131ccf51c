import { dayOf, startOfDay } from "../core/calendar";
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
  return online && dayOf(online.until) === dayOf(now) ? online.today : 0;
}
