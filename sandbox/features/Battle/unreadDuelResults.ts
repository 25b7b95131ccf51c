/** Of fights and games whose reply players haven't seen, because the connection was lost or the game was closed. */
import { isResentReport, type Player, sessionState, storedState } from "#rules";

type DuelResult = Pushes["Battle_DuelEnded"];

const MAX_UNREAD = 10;

const unread = storedState("Battle.ends", () => ({ last: 0, ends: [] as DuelResult[] }));
const sentInSession = sessionState("Battle.endsTold", () => ({ last: 0 }));

/** Until the player has seen the result, it is sent again after each login. */
export function sendDuelResult(player: Player, end: Omit<DuelResult, "id">) {
  const state = unread(player);
  state.ends.push({ ...end, id: ++state.last });
  state.ends.splice(0, state.ends.length - MAX_UNREAD);
  sendUnreadDuelResults(player);
}

/**
 * If the client has resent the report before the login, the player doesn't see the reply: then this sends the reason
 * separately, and returns true. Otherwise the reply must contain it.
 */
export function explainLateReport(player: Player, reason: keyof Texts) {
  const isResent = isResentReport(player);
  if (isResent) sendDuelResult(player, { reason });
  return isResent;
}

export function sendUnreadDuelResults(player: Player) {
  const { last, ends } = unread(player);
  for (const end of ends)
    if ((end.id ?? 0) > sentInSession(player).last) player.push("Battle_DuelEnded", end);
  sentInSession(player).last = last;
}

export function markDuelResultRead(player: Player, id: number) {
  const state = unread(player);
  state.ends = state.ends.filter((end) => end.id !== id);
}
