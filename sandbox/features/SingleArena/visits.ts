/** Fellows who have challenged the player while nobody looked. */
import { DAY, dice, HOUR, memory, type Player, power, startOfDay } from "#rules";
import { odds } from "../Battle/duels";
import { enter } from "./bouts";
import { boardOf, scoreOf } from "./season";

/** When they come, each day, and from how near on the board. */
const HOURS = [12, 20];
const NEAR = 100;

const visits = memory("SingleArena.visits", () => ({ seenUntil: 0 }));

/** Of a long absence only the last day is told. */
export function receiveVisitors(player: Player) {
  const [state, now] = [visits(player), player.now()];
  const since = Math.max(state.seenUntil || now, now - DAY);
  state.seenUntil = now;
  const days = [startOfDay(now) - DAY, startOfDay(now)];
  const hours = days.flatMap((midnight) => HOURS.map((hour) => midnight + hour * HOUR));
  for (const time of hours) if (since < time && time <= now) fight(player, time);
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
