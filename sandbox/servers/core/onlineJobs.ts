import { setAlarm } from "./alarms";
import { memory } from "./memory";
import type { Owner, Player } from "./Player";
import { SECOND_MS } from "./time";

const ALARM = "core.agenda";

interface Plan {
  at: number;
  deed: string;
  about: unknown[];
}

const agenda = memory<{ plans: Plan[] }, Owner>("core.agenda", () => ({ plans: [] }));
const deeds = new Map<string, (owner: never, ...about: never) => void>();

/**
 * Something that a player, or somebody of a realm, is to see happen: it waits on their agenda. What comes due while
 * nobody is there is done when somebody is, once and in order. What it is about is plain JSON; planned again about the
 * same, it moves.
 *
 *     const answer = onlineJob("Chat.answer", (player, from: number) => player.push(…));
 *     answer.plan(player, player.now() + 5 * SECOND, fellow.id);
 */
export function onlineJob<About extends unknown[], Of extends Owner = Player>(
  name: string,
  callback: (owner: Of, ...about: About) => void,
) {
  if (deeds.has(name)) throw new Error(`there are two deeds named ${name}`);
  deeds.set(name, callback);
  const isOther = (about: unknown[]) => (plan: Plan) =>
    plan.deed !== name || JSON.stringify(plan.about) !== JSON.stringify(about);
  return {
    plan(owner: Of, at: number, ...about: About) {
      const state = agenda(owner);
      state.plans = [...state.plans.filter(isOther(about)), { at, deed: name, about }];
      scheduleNextJob(owner);
    },
    /** Without what it is about, all of that name. */
    cancel(owner: Of, ...about: About | []) {
      const state = agenda(owner);
      state.plans = state.plans.filter(about.length > 0 ? isOther(about) : ({ deed }) => deed !== name);
    },
  };
}

/** Sets the one alarm behind the agenda, if anybody is there to see what happens. */
export function scheduleNextJob(owner: Owner) {
  const { plans } = agenda(owner);
  if (plans.length === 0 || !owner.hasSession) return;
  const next = Math.min(...plans.map(({ at }) => at));
  // What plans itself again for now gives the others a turn.
  setAlarm(owner, ALARM, Math.max(next, owner.now() + SECOND_MS), { late: true });
}

/** Does what is due. What fails keeps nothing else from its turn. */
function workOff(owner: Owner) {
  if (!owner.hasSession) return;
  const state = agenda(owner);
  const isDue = ({ at }: Plan) => at <= owner.now();
  const due = state.plans.filter(isDue).sort((a, b) => a.at - b.at);
  state.plans = state.plans.filter((plan) => !isDue(plan));
  for (const { deed, about } of due)
    owner.world.tryOrLog(owner, deed, () => deeds.get(deed)?.(owner as never, ...(about as never)));
  scheduleNextJob(owner);
}

export const jobAlarms = { alarms: { [ALARM]: workOff }, realmAlarms: { [ALARM]: workOff } };
