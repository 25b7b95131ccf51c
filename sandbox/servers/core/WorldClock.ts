import type { ServerClock } from "../clock";
import type { WorldState } from "../Store";
import { DAY_MS, HOUR_MS } from "./time";

const WEEK = 7 * DAY_MS;
/** Whoever puts a date right by hand may miss it by such a part of what it was wrong by, and by so much at most. */
const BY_HAND = { part: 1 / 100, most: DAY_MS };

/** With these a Monday stays a Monday. A date that is hardly short of them was wrong by as much. */
const wholeWeeks = (lead: number) => WEEK * Math.floor((lead + HOUR_MS) / WEEK);

/**
 * The time that the world lives by: the machine's and the testers' shift. Whatever becomes of the machine's date, it never
 * runs back, so that no rule ever finds a time of its own still to come.
 *
 * Once a date has gone back, the world goes on from where it was, with a lead. It loses that as soon as the machine has
 * caught up. Until then it goes at half its pace while nobody is there, and keeps whole weeks.
 */
export class WorldClock {
  constructor(
    private readonly machine: ServerClock,
    private readonly state: WorldState,
  ) {
    const { players, ahead } = state;
    // Older versions have only kept when their players came, and told no leads from the testers' shift.
    state.latest ||= Math.max(0, ...players.map(({ lastLogin }) => lastLogin + ahead));
    if (state.leads.length === 0) Object.assign(state, { leads: [0, ahead], ahead: 0 });
  }

  /** It must be asked whenever somebody comes or goes. */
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
