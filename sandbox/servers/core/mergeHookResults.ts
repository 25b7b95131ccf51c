/*
 * Gathers what the features return for one hook into a single object and lays it over the core's
 * own part. The features are merged with each other first, where a differing value for the same
 * path is an error; the result is then merged over `own` without that check, so there the
 * feature's value wins.
 */
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";

type Tree = Record<string, unknown>;

/** By key. Features may override the core's own part, but not each other's. */
export function mergeHooks<Whole extends object>(
  player: Player,
  hook: "Login_PlayerData" | "Login_PlayerDataEx" | "shortProfile" | "profile",
  own: Whole,
) {
  const { world } = player;
  let parts: unknown = {};
  for (const [feature, rules] of Object.entries(rulesOf(player).features)) {
    if (!rules[hook]) continue;
    const add = () => {
      // A conflict throws before the assignment, so `parts` keeps what the earlier features gave.
      parts = merge(parts, rules[hook]?.(player), hook, (path) => {
        throw new Error(`${feature} returns another value for ${path} than an earlier feature`);
      });
    };
    // If one feature fails at login, only its part of the login data is missing.
    if (hook.startsWith("Login")) world.tryOrLog(player, `${hook} of ${feature}`, add);
    else add();
  }
  return merge(own, parts, hook) as Whole;
}

export function merge<Older, Newer>(
  older: Older,
  newer: Newer,
  path: string,
  onConflict?: (path: string) => void,
): Older & Newer;
export function merge(
  older: unknown,
  newer: unknown,
  path: string,
  onConflict?: (path: string) => void,
): unknown {
  if (older === undefined || newer === undefined) return newer ?? older;
  if (isTree(older) && isTree(newer)) {
    // Merging { a: { x: 1 } } with { a: { y: 2 } } gives { a: { x: 1, y: 2 } }; a conflict in x
    // would be reported with a path ending in ".a.x".
    const merged = Object.entries(newer).map(([key, value]) => [
      key,
      merge(older[key], value, `${path}.${key}`, onConflict),
    ]);
    return { ...older, ...Object.fromEntries(merged) };
  }
  if (JSON.stringify(older) !== JSON.stringify(newer)) onConflict?.(path);
  return newer;
}

/**
 * Arrays and class instances are no trees: they are compared and replaced as a whole.
 */
function isTree(value: unknown): value is Tree {
  return value instanceof Object && value.constructor === Object;
}
