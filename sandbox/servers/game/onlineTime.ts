import type { PlayerRecord } from "../Store";

const DAY = 86_400_000;
/** Days end at midnight in China. */
const OFFSET = 8 * 3_600_000;

/** Adds a stay in the game, by its first and last millisecond. */
export function countOnlineTime(record: PlayerRecord, from: number, to: number) {
  const midnight = to - ((to + OFFSET) % DAY);
  record.online = {
    total: (record.online?.total ?? 0) + to - from,
    today: onlineToday(record, to) + to - Math.max(from, midnight),
    until: to,
  };
}

/** Milliseconds of earlier stays that fall on the day of `now`. */
export function onlineToday({ online }: PlayerRecord, now: number) {
  const dayOf = (time: number) => Math.floor((time + OFFSET) / DAY);
  return online && dayOf(online.until) === dayOf(now) ? online.today : 0;
}
