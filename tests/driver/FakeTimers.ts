import { ManualClock } from "../../sandbox/servers/ManualClock";

/** A Wednesday at ten in the morning, in the servers' time zone. */
export const START_TIME = Date.UTC(2024, 5, 12, 2);

const REPLACED = ["Date", "setTimeout", "clearTimeout", "setInterval", "clearInterval"] as const;

/** Between `begin` and `end`, the device's date and timers only advance when a test says so. */
export class FakeTimers {
  private readonly timers = new ManualClock(0);
  private readonly cancels = new Map<number, () => void>();
  private readonly originals = Object.fromEntries(REPLACED.map((name) => [name, globalThis[name]]));
  private lastId = 0;
  /** How long the client has worked since the frame began. Always 0, unless the work is being measured. */
  workedMs = () => 0;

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
    return this.startedAt + this.timers.now() + Math.floor(this.workedMs());
  }

  advance(milliseconds: number) {
    this.timers.advance(milliseconds);
  }

  /** Like a sleeping device: the date advances, but no timer fires. */
  jump(milliseconds: number) {
    this.startedAt += milliseconds;
  }

  end() {
    Object.assign(globalThis, this.originals);
  }

  private start(id: number, callback: () => void, wait: number, repeats: boolean) {
    const fire = () => {
      if (repeats) this.start(id, callback, wait, true);
      else this.cancels.delete(id);
      callback();
    };
    this.cancels.set(id, this.timers.after(wait, fire));
    return id;
  }
}
