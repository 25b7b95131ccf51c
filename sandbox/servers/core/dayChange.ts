/*
 * Brings a player's stored calendar up to the present day, running the hooks for a new day and
 * week, and counts at most one login per day. The other functions read that calendar or the clock.
 */
import { increaseCounter } from "./counters";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";
import { DAY_MS, dayNumber, HOUR_MS, UTC_OFFSET_HOURS, weekNumber } from "./time";

const calendar = storedState("core.days", () => ({ day: 0, week: 0, lastVisit: 0 }));

export function startDayIfDue(player: Player) {
  const { world } = player;
  const [day, week] = [dayNumber(player.now()), weekNumber(player.now())];
  const { day: lastDay } = calendar(player);
  if (day <= lastDay) return;
  world.tryOrLog(player, "the day change", () => {
    const hooks = [
      ...rulesOf(player).hooks("newDay"),
      ...(week > calendar(player).week ? rulesOf(player).hooks("newWeek") : []),
    ];
    // Set before the hooks run, so that `endOfDay` already gives them the end of the new day.
    Object.assign(calendar(player), { day, week });
    // Days since the last one that began: from day 100 to 103 the hooks get 3. A player without an
    // earlier day gets 1.
    const days = lastDay > 0 ? day - lastDay : 1;
    for (const hook of hooks) world.tryOrLog(player, hook.name, () => hook(player, days));
    if (player.hasSession) countDailyLogin(player);
  });
}

/** In ms since 1970. In the past if the player's next day is due but hasn't begun. */
export function endOfDay(player: Player) {
  return (calendar(player).day + 1) * DAY_MS - UTC_OFFSET_HOURS * HOUR_MS;
}

export function countDailyLogin(player: Player) {
  const state = calendar(player);
  if (state.lastVisit === state.day) return;
  state.lastVisit = state.day;
  increaseCounter(player, "DayLogin");
}

export function serverDay(player: Player) {
  return dayNumber(player.now()) - dayNumber(player.world.openedAt) + 1;
}
