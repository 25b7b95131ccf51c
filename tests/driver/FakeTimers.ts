import { ManualClock } from "../../sandbox/servers/clock";

/** A Wednesday, ten in the morning at the servers' place. */
export const START_TIME = Date.UTC(2024, 5, 12, 2);

const REPLACED = ["Date", "setTimeout", "clearTimeout", "setInterval", "clearInterval"] as const;

/** The date and the timers of the device. Between `begin` and `end` they stand still unless they are advanced. */
export class FakeTimers {
  private readonly timers = new ManualClock(0);
  private readonly cancels = new Map<number, () => void>();
  private readonly machine = Object.fromEntries(REPLACED.map((name) => [name, globalThis[name]]));
  private lastId = 0;
  /** Milliseconds that the device has worked since the frame began. Here they pass only where somebody measures. */
  worked = () => 0;

  constructor(private startedAt = START_TIME) {}

  begin() {
    const clear = (id: number) => {
      this.cancels.get(id)?.();
      this.cancels.delete(id);
    };
    const now = () => this.now();
    Object.assign(globalThis, {
      Date: new Proxy(Date, {
        construct: (Kind, parts) => Reflect.construct(Kind, parts.length > 0 ? parts : [now()]),
        get: (Kind, name) => (name === "now" ? now : Reflect.get(Kind, name)),
      }),
      setTimeout: (callback: () => void, wait = 0) => this.start(++this.lastId, callback, wait, false),
      setInterval: (callback: () => void, wait = 1) => this.start(++this.lastId, callback, wait, true),
      clearTimeout: clear,
      clearInterval: clear,
    });
  }

  now() {
    return this.startedAt + this.timers.now() + Math.floor(this.worked());
  }

  advance(milliseconds: number) {
    this.timers.advance(milliseconds);
  }

  /** As when the device sleeps: the date goes on, and no timer rings. */
  jump(milliseconds: number) {
    this.startedAt += milliseconds;
  }

  /** The machine's own time holds again. */
  end() {
    Object.assign(globalThis, this.machine);
  }

  private start(id: number, callback: () => void, wait: number, repeats: boolean) {
    const ring = () => {
      if (repeats) this.start(id, callback, wait, true);
      else this.cancels.delete(id);
      callback();
    };
    this.cancels.set(id, this.timers.after(wait, ring));
    return id;
  }
}
