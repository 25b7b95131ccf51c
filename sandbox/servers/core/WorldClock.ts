import type { ServerClock } from "../clock";
import type { WorldState } from "../worldState";
import { DAY_MS, HOUR_MS } from "./time";

const WEEK = 7 * DAY_MS;
/** Tolerance for a date that was corrected by hand: this part of the correction, but at most `most`. */
const BY_HAND = { part: 1 / 100, most: DAY_MS };

/**
 * Rounds a lead down to whole weeks, so that Mondays stay Mondays. Up to an hour short of a week counts as a full one.
 */
const wholeWeeks = (lead: number) => WEEK * Math.floor((lead + HOUR_MS) / WEEK);

/**
 * The world's clock: the machine's time plus the shift by test commands. It never runs backwards, whatever happens to
 * the machine's date, so no stored time ever lies in the future by mistake.
 *
 * When the machine's date is set back, the world continues from its latest time, ahead of the machine by a "lead". The
 * lead ends as soon as the machine has caught up. Until then the clock runs at half speed while nobody is online, until
 * only whole weeks of lead are left.
 */
export class WorldClock {
  constructor(
    private readonly machine: ServerClock,
    private readonly state: WorldState,
  ) {
    const { players, ahead } = state;
    // Older versions stored only the players' login times, and didn't separate leads from the testers' shift.
    state.latest ||= Math.max(0, ...players.map(({ lastLogin }) => lastLogin + ahead));
    if (state.leads.length === 0) Object.assign(state, { leads: [0, ahead], ahead: 0 });
  }

  /** Returns the world's time. Call this whenever somebody logs in or out, too. */
  now(isSomebodyThere: boolean) {
    const { state } = this;
    const time = this.machine.now() + state.ahead;
    const lead = this.leadAt(time, isSomebodyThere);
    state.leads = [...state.leads.filter((one) => one < lead), lead];
    state.latest = time + lead;
    return state.latest;
  }

  private leadAt(time: number, isSomebodyThere: boolean) {
    const { latest, leads } = this.state;
    const passed = time + leads.at(-1)! - latest;
    if (passed < 0) return latest - time;
    const missed = Math.min(BY_HAND.most, BY_HAND.part * passed);
    const known = leads.find((one) => time + one >= latest - missed)!;
    const lead = Math.max(known, latest - time);
    if (isSomebodyThere) return lead;
    return Math.max(wholeWeeks(lead), lead - Math.floor((time + lead - latest) / 2));
  }
}
