/*
 * Gathers what the features define, so that requests and hooks can be looked up by name. The
 * constructor enters the requests and the exclusive hooks at once and throws if two features claim
 * the same one, so a conflict shows at construction. Hooks that several features may share are
 * collected by `hooks` on first use and then kept, in the order of `features`.
 */
import type { Hooks, Measure, Rules } from "./hooks";
import type { Owner, Player } from "./Player";

type Rule = (player: Player, body: object) => object | undefined;

/** Each key of these hooks, such as an alarm's name, may be defined by only one feature. */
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

/** Requests begin with a capital letter, but so do the hooks that are named after the login's pushes. */
const isRequest = (key: string) => /^[A-Z]/.test(key) && !key.startsWith("Login_PlayerData");

export class RuleRegistry {
  readonly exclusiveHooks = Object.fromEntries(EXCLUSIVE_HOOKS.map((hook) => [hook, {}])) as {
    [Hook in (typeof EXCLUSIVE_HOOKS)[number]]: NonNullable<Hooks[Hook]>;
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
        // The hook is part of the claim, so an alarm and a goal may share a name, as "alarms.tea"
        // and "goals.tea".
        for (const name of Object.keys(rules[hook] ?? {})) claim(`${hook}.${name}`);
        Object.assign(this.exclusiveHooks[hook], rules[hook]);
      }
    }
  }

  ruleOf(request: string) {
    return this.requests.get(request);
  }

  /**
   * Features without the hook are skipped, and one that gives an array adds its elements one by
   * one.
   */
  hooks<Name extends keyof Hooks>(hook: Name) {
    if (!this.lists.has(hook))
      this.lists.set(
        hook,
        Object.values(this.features).flatMap((rules): unknown => rules[hook] ?? []),
      );
    return this.lists.get(hook) as NonNullable<Hooks[Name]>[];
  }

  /**
   * Holds whole `measures` objects, so callers still pick the entry `name`.
   */
  measuresOf(name: Measure) {
    const known = this.measures.get(name) ?? this.hooks("measures").filter((measures) => measures[name]);
    this.measures.set(name, known);
    return known;
  }
}

export const rulesOf = ({ world }: Pick<Owner, "world">) => world.rules as RuleRegistry;
