import type { ServerClock } from "./ServerClock";

export interface Faults {
  /** Milliseconds by which replies and pushes are delayed. */
  slow: number;
  /** Every third HTTP request fails. */
  failing: boolean;
  /** The web backend sends unreadable replies. */
  nonsense: boolean;
  /** The servers can't be reached. Open connections are closed. */
  gone: boolean;
  /** HTTP requests whose address contains this text fail, as if the connection were cut; "" for none. */
  cut: string;
  /** Replies of the game server to lose. After each one the connection stays open but silent. */
  lostReplies: number;
}

const NONE: Faults = { slow: 0, failing: false, nonsense: false, gone: false, cut: "", lostReplies: 0 };

export class FaultInjector {
  readonly active: Faults;
  private requests = 0;

  constructor(
    private clock: ServerClock,
    faults: Partial<Faults> = {},
  ) {
    this.active = { ...NONE, ...faults };
  }

  set(faults: Partial<Faults>, milliseconds?: number) {
    Object.assign(this.active, faults);
    if (milliseconds === undefined) return;
    const ended = Object.keys(faults).map((name) => [name, NONE[name as keyof Faults]]);
    this.clock.after(milliseconds, () => Object.assign(this.active, Object.fromEntries(ended)));
  }

  cuts(address: string) {
    return this.active.cut !== "" && address.includes(this.active.cut);
  }

  /** Call it once for each HTTP request. */
  fails() {
    return this.active.failing && ++this.requests % 3 === 0;
  }

  losesReply() {
    return this.active.lostReplies > 0 && this.active.lostReplies-- > 0;
  }

  delay(): Promise<void> | undefined {
    const { slow } = this.active;
    return slow > 0 ? new Promise((resolve) => this.clock.after(slow, resolve)) : undefined;
  }
}

/** Such as "slow=2000&failing=1". */
export function readFaults(query: URLSearchParams): Partial<Faults> {
  const faults: Record<string, number | boolean> = {};
  for (const [name, none] of Object.entries(NONE)) {
    if (typeof none === "string") continue;
    const number = Number(query.get(name) ?? Number.NaN);
    if (!Number.isNaN(number)) faults[name] = typeof none === "number" ? number : number !== 0;
  }
  return faults;
}
