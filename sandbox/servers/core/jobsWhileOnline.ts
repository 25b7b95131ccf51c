import { setAlarm } from "./alarms";
import { storedState } from "./featureState";
import type { Owner, Player } from "./Player";
import { SECOND_MS } from "./time";

const ALARM = "core.agenda";

interface Plan {
  at: number;
  deed: string;
  about: unknown[];
}

const agenda = storedState<{ plans: Plan[] }, Owner>("core.agenda", () => ({ plans: [] }));
const callbacks = new Map<string, (owner: never, ...args: never) => void>();

/**
 * Defines a job that must run while the player, or somebody of the realm, is online. Jobs that become due while nobody
 * is online run just after the next login, once and in order. The arguments must be plain JSON. Planning a job again
 * with the same arguments moves it.
 *
 *   const answer = onlineJob("Chat.answer", (player, from: number) => player.push(…));
 *   answer.plan(player, player.now() + 5 * SECOND_MS, bot.id);
 */
export function onlineJob<Args extends unknown[], Of extends Owner = Player>(
  name: string,
  callback: (owner: Of, ...args: Args) => void,
) {
  if (callbacks.has(name)) throw new Error(`two online jobs are named ${name}`);
  callbacks.set(name, callback);
  const isOther = (args: unknown[]) => (plan: Plan) =>
    plan.deed !== name || JSON.stringify(plan.about) !== JSON.stringify(args);
  return {
    plan(owner: Of, at: number, ...args: Args) {
      const state = agenda(owner);
      state.plans = [...state.plans.filter(isOther(args)), { at, deed: name, about: args }];
      scheduleNextJob(owner);
    },
    cancel(owner: Of, ...args: Args | []) {
      const state = agenda(owner);
      state.plans = state.plans.filter(args.length > 0 ? isOther(args) : ({ deed }) => deed !== name);
    },
  };
}

export function scheduleNextJob(owner: Owner) {
  const { plans } = agenda(owner);
  if (plans.length === 0 || !owner.hasSession) return;
  const next = Math.min(...plans.map(({ at }) => at));
  // At least a second from now, so that a job that plans itself again at once doesn't block the others.
  setAlarm(owner, ALARM, Math.max(next, owner.now() + SECOND_MS), { late: true });
}

function runDueJobs(owner: Owner) {
  if (!owner.hasSession) return;
  const state = agenda(owner);
  const isDue = ({ at }: Plan) => at <= owner.now();
  const due = state.plans.filter(isDue).sort((a, b) => a.at - b.at);
  state.plans = state.plans.filter((plan) => !isDue(plan));
  for (const { deed, about } of due)
    owner.world.tryOrLog(owner, deed, () => callbacks.get(deed)?.(owner as never, ...(about as never)));
  scheduleNextJob(owner);
}

export const jobAlarms = { alarms: { [ALARM]: runDueJobs }, realmAlarms: { [ALARM]: runDueJobs } };
