import { storedState } from "./featureState";
import { type Owner, Player } from "./Player";
import { rulesOf } from "./RuleRegistry";

/** In ms since 1970. */
type Time = number | { late: number };

const times = storedState<Record<string, Time>, Owner>("core.alarms", () => ({}));

/**
 * Calls a hook at a time: the one of this name in `alarms` for a player, or in `realmAlarms` for a realm. Alarms that
 * are due while the player is offline (for a realm: while all its players are) may run later, each with its own time as
 * the current time. So an alarm that sets itself again may then run many times. A `late` alarm runs only once, with the
 * present time.
 */
export function setAlarm(owner: Owner, name: string, at: number, { late = false } = {}) {
  if (!hookOf(owner, name)) throw new Error(`no feature defines a hook for the alarm ${name}`);
  times(owner)[name] = late ? { late: at } : at;
}

export function clearAlarm(owner: Owner, name: string) {
  delete times(owner)[name];
}

export function alarmAt(owner: Owner, name: string): number | undefined {
  const time = times(owner)[name];
  return typeof time === "object" ? time.late : time;
}

export function nextAlarm(owner: Owner) {
  const now = owner.world.now();
  const alarms = Object.entries(times(owner)).map(([name, time]) => ({
    name,
    at: typeof time === "object" ? Math.max(time.late, now) : time,
  }));
  return alarms.sort((a, b) => a.at - b.at).at(0);
}

/** A failed alarm isn't repeated. */
export function runDueAlarms(owner: Owner) {
  const { world } = owner;
  for (let next = nextAlarm(owner); next && next.at <= world.now(); next = nextAlarm(owner)) {
    const { name, at } = next;
    clearAlarm(owner, name);
    const run = () => {
      hookOf(owner, name)?.();
      if ((alarmAt(owner, name) ?? Number.POSITIVE_INFINITY) <= at)
        throw new Error("it sets itself again for the same or an earlier time, and so would never end");
    };
    world.tryOrLog(owner, `the alarm ${name}`, run, at);
  }
}

function hookOf(owner: Owner, name: string) {
  const { alarms, realmAlarms } = rulesOf(owner).exclusiveHooks;
  const hook = (owner instanceof Player ? alarms : realmAlarms)[name] as ((owner: Owner) => void) | undefined;
  return hook && (() => hook(owner));
}
