import { dayNumber, startOfDay } from "../core/time";
import type { PlayerRecord } from "../worldState";

/** Adds a session to the player's playing time. `from` and `to` are in ms since 1970. */
export function countOnlineTime(record: PlayerRecord, from: number, to: number) {
  record.online = {
    total: (record.online?.total ?? 0) + to - from,
    today: onlineToday(record, to) + to - Math.max(from, startOfDay(to)),
    until: to,
  };
}

/** The player's playing time on the day of `now`, in milliseconds, without the current session. */
export function onlineToday({ online }: PlayerRecord, now: number) {
  return online && dayNumber(online.until) === dayNumber(now) ? online.today : 0;
}
