/** What became of duels whose end their players haven't heard. */
import { memory, type Player, sessionMemory } from "#rules";

type End = Pushes["Battle_DuelEnded"];

/** Nobody loses more duels in a row without ever coming home. */
const MOST = 10;

const unread = memory("Battle.ends", () => ({ last: 0, ends: [] as End[] }));
const known = sessionMemory("Battle.endsTold", () => ({ last: 0 }));

/** After the login. It is told again at each one, until the player has read it. */
export function tellDuelResult(player: Player, end: Omit<End, "id">) {
  const state = unread(player);
  state.ends.push({ ...end, id: ++state.last });
  state.ends.splice(0, state.ends.length - MOST);
  tellUnreadDuelResults(player);
}

/** All that this login hasn't told yet. */
export function tellUnreadDuelResults(player: Player) {
  const { last, ends } = unread(player);
  for (const end of ends) if ((end.id ?? 0) > known(player).last) player.push("Battle_DuelEnded", end);
  known(player).last = last;
}

export function markDuelResultRead(player: Player, id: number) {
  const state = unread(player);
  state.ends = state.ends.filter((end) => end.id !== id);
}
