import type { ServerClock } from "../ServerClock";
import type { WorldState } from "../stateFormat";
import { DAY_MS } from "./time";

/**
 * Maximum plausible time in ms since `latestDate`, the machine's date when the world last changed. If more has passed,
 * `latestDate` was probably wrong: a machine that has lost its date starts years in the past.
 */
const MAX_PAUSE = 30 * DAY_MS;

/**
 * The world's clock: the machine's date, plus the shift by test commands. The date counts only while nobody plays.
 * While somebody does, the clock counts the time that passes, whatever happens to the date. It never goes back behind
 * something that has happened in the world.
 *
 *   19:58  The servers start with a wrong date: the world's clock shows 03:58 of the next day. Nobody plays yet.
 *   19:59  The date is corrected, and the world's clock with it.
 *   20:00  A player enters.
 *   20:30  The date jumps to the next month, and is corrected at 20:31. The world's clock goes on.
 *   21:00  The host sets the date to 15:00. The world's clock goes on.
 *   22:00  The player leaves. The world's clock waits at 22:00 until the date has caught up, in six hours.
 *
 * If the date is more than a day behind, the world's clock stays some whole days ahead, and waits at most half a day.
 */
export class WorldClock {
  /** Difference between the world's clock and `uptime()`, in ms. Only set while a player is online. */
  private offset?: number;

  constructor(
    private readonly machine: ServerClock,
    private readonly state: WorldState,
  ) {}

  now() {
    const time = this.offset === undefined ? this.timeByDate() : this.uptime() + this.offset;
    return Math.max(this.state.latest, Math.floor(time));
  }

  /** Call this after every change of the world, and when a player logs in or out. */
  noteChange(isSomebodyOnline: boolean) {
    const time = this.now();
    this.state.latest = time;
    this.state.latestDate = this.date();
    this.offset = isSomebodyOnline ? (this.offset ?? time - this.uptime()) : undefined;
  }

  private uptime() {
    return this.machine.uptime() + this.state.ahead;
  }

  private date() {
    return this.machine.now() + this.state.ahead;
  }

  private timeByDate() {
    const { latest, latestDate = 0 } = this.state;
    const date = this.date();
    // `lead` says how far the clock was ahead of the machine's date at the world's last change. If it were measured
    // now, it would shrink as time passes, and the clock would fall back. It is measured now only if the date seems to
    // have jumped since that change.
    const pause = date - latestDate;
    const lead = latest - (pause >= 0 && pause < MAX_PAUSE ? latestDate : date);
    if (lead < DAY_MS) return date;
    return date + DAY_MS * Math.round(lead / DAY_MS);
  }
}
