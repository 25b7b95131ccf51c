/*
 * Works out what a parked mount gains from a stay: its level, its income and the items that it
 * finds. Income is cut at midnights first, because the hours at the full rate start anew each day,
 * and then each day's seconds are weighted.
 */
import { moneyAmount, type Player, type ResourceAmount, repeatableDice, SECOND_MS, startOfDay } from "#rules";
import { EARNING_HOURS, FINDS, hoursOf, PARKING_LEVELS } from "./parkingBalance";
import { parkingState, type Stay } from "./parkingState";

export const HOUR_SECONDS = 3600;

export const levelOf = (player: Player, mountId: number) => {
  const hours = (parkingState(player).mounts[mountId]?.seconds ?? 0) / HOUR_SECONDS;
  // Levels need 24 hours, then 72, so 80 hours give level 3. An unknown mount has level 1.
  let level = 1;
  while (level < PARKING_LEVELS && hours >= hoursOf(level + 1)) level++;
  return level;
};

/** Without the current stay. */
export const secondsParkedToday = (player: Player, mountId: number, sec: number) => {
  const { day = 0, today = 0 } = parkingState(player).mounts[mountId] ?? {};
  return day === startOfDay(sec * SECOND_MS) ? today : 0;
};

/**
 * `before` counts for the first day only. From 22:00 to 03:00 gives 7200 and 10800 seconds; an end
 * exactly at midnight adds a last day with 0.
 */
export function splitByDay({ start, before }: Stay, until: number) {
  const days = [{ from: start, seconds: 0, earned: before }];
  for (;;) {
    const today = days[days.length - 1];
    const midnight = startOfDay(today.from * SECOND_MS) / SECOND_MS + 24 * HOUR_SECONDS;
    today.seconds = Math.max(0, Math.min(until, midnight) - today.from);
    if (until < midnight) return { days, today };
    days.push({ from: midnight, seconds: 0, earned: 0 });
  }
}

/** `earned`: seconds for which the mount was already parked on that day. */
function countedSeconds(seconds: number, earned: number) {
  // After 10 hours earlier that day, 4 more count as 2 full and 2 halved, so 3.
  const full = Math.min(seconds, Math.max(0, HOUR_SECONDS * EARNING_HOURS.full - earned));
  return full + ((seconds - full) * EARNING_HOURS.rate) / 100;
}

export function fireOf(owner: Player, stay: Stay, until: number) {
  const { reward } = owner.row("t_Parking", stay.mountId)[stay.level];
  let seconds = 0;
  for (const day of splitByDay(stay, until).days) seconds += countedSeconds(day.seconds, day.earned);
  // Rounded once, after all days are added, so that no day loses a fraction.
  return Math.floor((reward * seconds) / 60);
}

/** A parked mount may find an item every three hours, for `EARNING_HOURS.full` hours at most. */
export function stayFinds(owner: Player, { start, before, mountId }: Stay, until: number): ResourceAmount[] {
  // The seed is fixed for the stay, so asking again gives the same finds.
  const random = repeatableDice(owner, `Parking finds ${start} ${mountId}`);
  const hours = Math.min((until - start) / HOUR_SECONDS, EARNING_HOURS.full - before / HOUR_SECONDS);
  const tries = Math.max(0, Math.floor(hours / 3));
  return Array.from({ length: tries }, () => ({
    found: random.next() < 0.4,
    thing: random.pick(FINDS),
  })).flatMap(({ found, thing }) => (found ? thing : []));
}

export const fireMoney = (amount: number) => moneyAmount("Parking", Math.floor(amount));
