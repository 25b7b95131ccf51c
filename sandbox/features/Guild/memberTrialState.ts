/** Kept when the player leaves the guild. */
import { HOUR_MS, type Player, storedState } from "#rules";
import { TRIAL_TICKETS, TrialBox } from "./trialBalance";

const REFILL = TRIAL_TICKETS.hours * HOUR_MS;

const storedTrialState = storedState("GuildBoss", () => ({
  tickets: TRIAL_TICKETS.max,
  /** When the wait for the next ticket began. */
  refilledAt: 0,
  best: 0,
  /** Boxes, today. */
  opened: { [TrialBox.Normal]: 0, [TrialBox.High]: 0 },
}));

/** After adding the tickets that have come back since the last call. */
export function trialStateOf(player: Player) {
  const state = storedTrialState(player);
  const due = Math.floor((player.now() - state.refilledAt) / REFILL);
  if (state.tickets < TRIAL_TICKETS.max && due > 0) {
    state.tickets = Math.min(TRIAL_TICKETS.max, state.tickets + due);
    state.refilledAt += due * REFILL;
  }
  return state;
}

export function takeTicket(player: Player) {
  const state = trialStateOf(player);
  if (state.tickets === TRIAL_TICKETS.max) state.refilledAt = player.now();
  state.tickets--;
}

export function nextTicketAt(player: Player) {
  const { tickets, refilledAt } = trialStateOf(player);
  return tickets < TRIAL_TICKETS.max ? refilledAt + REFILL : 0;
}
