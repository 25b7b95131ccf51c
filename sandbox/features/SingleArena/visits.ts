/** Fellows who challenge the player, there or away. */
import { DAY, dice, HOUR, memory, onAgenda, type Player, power, startOfDay } from "#rules";
import { odds } from "../Battle/duels";
import { enter } from "./bouts";
import { boardOf, scoreOf } from "./season";

/** When they come, each day, and from how near on the board. */
const HOURS = [12, 20];
const NEAR = 100;

const visits = memory("SingleArena.visits", () => ({ seenUntil: 0 }));

/** Who is there at the next hour is visited then. */
const visit = onAgenda("SingleArena.visit", receiveVisitors);

/** Of a long absence only the last day is told. */
export function receiveVisitors(player: Player) {
  const [state, now] = [visits(player), player.now()];
  const since = Math.max(state.seenUntil || now, now - DAY);
  state.seenUntil = now;
  const days = [-1, 0, 1].map((day) => startOfDay(now) + day * DAY);
  const hours = days.flatMap((midnight) => HOURS.map((hour) => midnight + hour * HOUR));
  for (const time of hours) if (since < time && time <= now) fight(player, time);
  visit.plan(player, Math.min(...hours.filter((time) => time > now)));
}

function fight(player: Player, time: number) {
  const own = scoreOf(player);
  const near = boardOf(player.realm)
    .filter(({ player: other, value }) => other.isFellow && Math.abs(value - own) <= NEAR)
    .map((standing) => standing.player);
  if (near.length === 0) return;
  const luck = dice(player, "SingleArena");
  const visitor = luck.pick(near);
  const hasWon = luck.next() < odds(power(visitor), power(player), true);
  enter(visitor, player, hasWon, { sec: Math.floor(time / 1000) });
}
