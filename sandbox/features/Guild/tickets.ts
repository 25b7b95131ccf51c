/** A player's own part of the guild's trial, which stays with who leaves. */
import { HOUR, memory, type Player } from "#rules";
import { Box, TICKETS } from "./bell";

const REFILL = TICKETS.hours * HOUR;

const hunter = memory("GuildBoss", () => ({
  tickets: TICKETS.most,
  /** When the last one came back; while some are missing, the next comes so much later. */
  refilledAt: 0,
  best: 0,
  /** Boxes opened today. */
  opened: { [Box.Normal]: 0, [Box.High]: 0 },
}));

/** With the tickets that have come back since. */
export function trialOf(player: Player) {
  const state = hunter(player);
  const due = Math.floor((player.now() - state.refilledAt) / REFILL);
  if (state.tickets < TICKETS.most && due > 0) {
    state.tickets = Math.min(TICKETS.most, state.tickets + due);
    state.refilledAt += due * REFILL;
  }
  return state;
}

export function takeTicket(player: Player) {
  const state = trialOf(player);
  if (state.tickets === TICKETS.most) state.refilledAt = player.now();
  state.tickets--;
}

/** In milliseconds; 0 when none is missing. */
export function nextTicketAt(player: Player) {
  const { tickets, refilledAt } = trialOf(player);
  return tickets < TICKETS.most ? refilledAt + REFILL : 0;
}
