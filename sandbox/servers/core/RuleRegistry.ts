import type { Hooks, Measure, Rules } from "./hooks";
import type { Owner, Player } from "./Player";

type Rule = (player: Player, body: object) => object | undefined;

/**
 * Hooks whose value is an object. Each key of such an object, such as an alarm's name, may be defined by only one
 * feature.
 */
const EXCLUSIVE_HOOKS = [
  "alarms",
  "realmAlarms",
  "goals",
  "items",
  "offers",
  "events",
  "scoreLeaderboards",
  "customLeaderboards",
  "chatChannels",
  "chatShares",
] as const;
type ExclusiveHook = (typeof EXCLUSIVE_HOOKS)[number];

/**
 * Whether a key of a feature's rules is a request. Requests begin with a capital letter, but so do the hooks that are
 * named after the login's pushes.
 */
const isRequest = (key: string) => /^[A-Z]/.test(key) && !key.startsWith("Login_PlayerData");

/**
 * The server rules of all features together. Throws at the start if two features define the same request, or the same
 * key of a hook in which each key may have only one owner.
 */
export class RuleRegistry {
  readonly exclusiveHooks: { [Hook in ExclusiveHook]: NonNullable<Hooks[Hook]> } = {
    alarms: {},
    realmAlarms: {},
    goals: {},
    items: {},
    offers: {},
    events: {},
    scoreLeaderboards: {},
    customLeaderboards: {},
    chatChannels: {},
    chatShares: {},
  };
  private readonly requests = new Map<string, Rule>();
  private readonly lists = new Map<keyof Hooks, unknown[]>();
  private readonly measures = new Map<Measure, NonNullable<Hooks["measures"]>[]>();

  constructor(readonly features: Record<string, Rules>) {
    const owners = new Map<string, string>();
    for (const [feature, rules] of Object.entries(features)) {
      const claim = (what: string) => {
        if (owners.has(what)) throw new Error(`${owners.get(what)} and ${feature} both define ${what}`);
        owners.set(what, feature);
      };
      for (const [name, rule] of Object.entries(rules).filter(([key]) => isRequest(key))) {
        claim(name);
        this.requests.set(name, rule as Rule);
      }
      for (const hook of EXCLUSIVE_HOOKS) {
        for (const name of Object.keys(rules[hook] ?? {})) claim(`${hook}.${name}`);
        Object.assign(this.exclusiveHooks[hook], rules[hook]);
      }
    }
  }

  ruleOf(request: string) {
    return this.requests.get(request);
  }

  /** Returns the hook of this name from every feature that defines it. */
  hooks<Name extends keyof Hooks>(hook: Name) {
    if (!this.lists.has(hook))
      this.lists.set(
        hook,
        Object.values(this.features).flatMap((rules): unknown => rules[hook] ?? []),
      );
    return this.lists.get(hook) as NonNullable<Hooks[Name]>[];
  }

  /**
   * Returns the hook `measures` of every feature that computes this value of a player's progress, such as the chapter:
   * mostly one or none.
   */
  measuresOf(name: Measure) {
    const known = this.measures.get(name) ?? this.hooks("measures").filter((measures) => measures[name]);
    this.measures.set(name, known);
    return known;
  }
}

/** Returns the server rules of all features. */
export const rulesOf = ({ world }: Pick<Owner, "world">) => world.rules as RuleRegistry;
