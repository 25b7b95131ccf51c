/** A player's own part of the guild's trial, which stays with who leaves. */
import { HOUR_MS, memory, type Player } from "#rules";
import { TRIAL_TICKETS, TrialBox } from "./trialBalance";

const REFILL = TRIAL_TICKETS.hours * HOUR_MS;

const storedTrialState = memory("GuildBoss", () => ({
  tickets: TRIAL_TICKETS.most,
  /** When the last one came back; while some are missing, the next comes so much later. */
  refilledAt: 0,
  best: 0,
  /** Boxes opened today. */
  opened: { [TrialBox.Normal]: 0, [TrialBox.High]: 0 },
}));

/** With the tickets that have come back since. */
export function trialStateOf(player: Player) {
  const state = storedTrialState(player);
  const due = Math.floor((player.now() - state.refilledAt) / REFILL);
  if (state.tickets < TRIAL_TICKETS.most && due > 0) {
    state.tickets = Math.min(TRIAL_TICKETS.most, state.tickets + due);
    state.refilledAt += due * REFILL;
  }
  return state;
}

export function takeTicket(player: Player) {
  const state = trialStateOf(player);
  if (state.tickets === TRIAL_TICKETS.most) state.refilledAt = player.now();
  state.tickets--;
}

/** In milliseconds; 0 when none is missing. */
export function nextTicketAt(player: Player) {
  const { tickets, refilledAt } = trialStateOf(player);
  return tickets < TRIAL_TICKETS.most ? refilledAt + REFILL : 0;
}
