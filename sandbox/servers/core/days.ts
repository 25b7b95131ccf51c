import { DAY, dayOf, HOUR, HOURS_AHEAD, weekOf } from "./calendar";
import { did } from "./deeds";
import { memory } from "./memory";
import type { Player } from "./Player";

/** The last day and week that have begun for the player, and the last day on which they were there. */
const calendar = memory("core.days", () => ({ day: 0, week: 0, lastVisit: 0 }));

/** Begins a new day and week if it is time. A feature that fails at it keeps no other from it. */
export function turnDay(player: Player) {
  const { world } = player;
  const [day, week] = [dayOf(player.now()), weekOf(player.now())];
  if (day <= calendar(player).day) return;
  world.attempt(player, "the day change", () => {
    const hooks = [
      ...world.book.all("newDay"),
      ...(week > calendar(player).week ? world.book.all("newWeek") : []),
    ];
    Object.assign(calendar(player), { day, week });
    for (const hook of hooks) world.attempt(player, hook.name, () => hook(player));
    if (player.mayHear) countVisit(player);
  });
}

/** When the day that has last begun for the player is over. */
export function endOfDay(player: Player) {
  return (calendar(player).day + 1) * DAY - HOURS_AHEAD * HOUR;
}

export function countVisit(player: Player) {
  const state = calendar(player);
  if (state.lastVisit === state.day) return;
  state.lastVisit = state.day;
  did(player, "DayLogin");
}

/** 1 on the day on which the world began. */
export function serverDay(player: Player) {
  return dayOf(player.now()) - dayOf(player.world.openedAt) + 1;
}
