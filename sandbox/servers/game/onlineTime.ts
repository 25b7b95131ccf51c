/*
 * Keeps a player's online time in its record, in total and for the current day.
 */
import { dayNumber, startOfDay } from "../core/time";
import type { PlayerRecord } from "../stateFormat";

export function countOnlineTime(record: PlayerRecord, from: number, to: number) {
  // From 23:58 to 0:03 adds five minutes to the total but three to today's.
  record.online = {
    total: (record.online?.total ?? 0) + to - from,
    today: onlineToday(record, to) + to - Math.max(from, startOfDay(to)),
    until: to,
  };
}

/** Without the current session. */
export function onlineToday({ online }: PlayerRecord, now: number) {
  return online && dayNumber(online.until) === dayNumber(now) ? online.today : 0;
}
