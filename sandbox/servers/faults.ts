import type { ServerClock } from "./clock";

/** What can go wrong between client and servers, on request. */
export interface Faults {
  /** Milliseconds that every answer takes longer. */
  slow: number;
  /** Every third HTTP request is answered with an error. */
  failing: boolean;
  /** The web backend's answers can't be read. */
  nonsense: boolean;
  /** Nothing gets through, and open lines are cut. */
  gone: boolean;
  /** This many replies of the game server get lost, each with its line: no more is heard on it. */
  lostReplies: number;
}

const NONE: Faults = { slow: 0, failing: false, nonsense: false, gone: false, lostReplies: 0 };

/** The faults that hold now, and a way to let some hold for a while. */
export class FaultInjector {
  readonly active: Faults;
  private requests = 0;

  constructor(
    private clock: ServerClock,
    faults: Partial<Faults> = {},
  ) {
    this.active = { ...NONE, ...faults };
  }

  /** Without an end they hold until they are set anew. */
  set(faults: Partial<Faults>, milliseconds?: number) {
    Object.assign(this.active, faults);
    if (milliseconds === undefined) return;
    const ended = Object.keys(faults).map((name) => [name, NONE[name as keyof Faults]]);
    this.clock.after(milliseconds, () => Object.assign(this.active, Object.fromEntries(ended)));
  }

  /** Whether it is this request's turn to fail. */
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

/** From the query of an address: "slow=2000&failing=1". */
export function readFaults(query: URLSearchParams): Partial<Faults> {
  const faults: Record<string, number | boolean> = {};
  for (const [name, none] of Object.entries(NONE)) {
    const number = Number(query.get(name) ?? Number.NaN);
    if (!Number.isNaN(number)) faults[name] = typeof none === "number" ? number : number !== 0;
  }
  return faults;
}
