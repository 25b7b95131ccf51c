import { memory } from "./memory";
import { type Owner, Player } from "./Player";

/** When an alarm rings; of a late one, no sooner than that. */
type Time = number | { late: number };

const times = memory<Record<string, Time>, Owner>("core.alarms", () => ({}));

/**
 * Has the hook of that name called at a time: of `alarms` for a player, of `realmAlarms` for a realm. One that sets
 * itself again rings for all of an absence, each time at its own hour; a `late` one once, at the present.
 */
export function setAlarm(owner: Owner, name: string, at: number, { late = false } = {}) {
  if (!bellOf(owner, name)) throw new Error(`no feature answers the alarm ${name}`);
  times(owner)[name] = late ? { late: at } : at;
}

export function clearAlarm(owner: Owner, name: string) {
  delete times(owner)[name];
}

export function alarmAt(owner: Owner, name: string): number | undefined {
  const time = times(owner)[name];
  return typeof time === "object" ? time.late : time;
}

/** A late one that is due rings now. */
export function nextAlarm(owner: Owner) {
  const now = owner.world.now();
  const alarms = Object.entries(times(owner)).map(([name, time]) => ({
    name,
    at: typeof time === "object" ? Math.max(time.late, now) : time,
  }));
  return alarms.sort((a, b) => a.at - b.at).at(0);
}

/** Rings what is due, in order, each as an action at its own time. One that fails is gone all the same. */
export function ringAlarms(owner: Owner) {
  const { world } = owner;
  for (let next = nextAlarm(owner); next && next.at <= world.now(); next = nextAlarm(owner)) {
    const { name, at } = next;
    clearAlarm(owner, name);
    const ring = () => {
      bellOf(owner, name)?.();
      if ((alarmAt(owner, name) ?? Number.POSITIVE_INFINITY) <= at) throw new Error("it would ring for ever");
    };
    world.tryOrLog(owner, `the alarm ${name}`, ring, at);
  }
}

function bellOf(owner: Owner, name: string) {
  const { alarms, realmAlarms } = owner.world.rules.exclusiveHooks;
  const bell = (owner instanceof Player ? alarms : realmAlarms)[name] as ((owner: Owner) => void) | undefined;
  return bell && (() => bell(owner));
}
