import type { ServerClock } from "../clock";
import type { WorldState } from "../Store";
import { DAY, HOUR } from "./calendar";

const WEEK = 7 * DAY;

/** With that a Monday stays a Monday. A date that is hardly short of it was wrong by as much. */
const wholeWeeks = (lead: number) => WEEK * Math.floor((lead + HOUR) / WEEK);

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
    const { machine, state } = this;
    const { latest, leads } = state;
    const time = machine.now() + state.ahead;
    const passed = Math.max(0, time + leads.at(-1)! - latest);
    const [least, kept] = isSomebodyThere
      ? [latest, leads]
      : [latest + Math.floor(passed / 2), leads.map(wholeWeeks)];
    const lead = kept.find((one) => time + one >= least) ?? least - time;
    state.leads = [...leads.filter((one) => one < lead), lead];
    state.latest = time + lead;
    return state.latest;
  }
}
