import { measure } from "./counters";
import { ModuleId, type ModuleName, ModuleOpenConditionType } from "./enums";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";
import { type ErrorName, refuse } from "./refusal";

type Kind = keyof typeof ModuleOpenConditionType;

/** As several design tables contain them. */
export interface Conditions {
  condition?: readonly { type: number; val?: number; value?: number }[];
  /** How many of the conditions must be fulfilled. 2, 0 or undefined: one is enough. Any other value: all. */
  openType?: number;
}

const NEVER = -1;
const ANY = 2;
const UNTESTED: Kind[] = ["ActiveDay", "SexInfo", "Career"];

/** Ids of modules. `told`: those whose opening was announced to the features. */
const moduleState = storedState("core.gates", () => ({ opened: [] as number[], told: [] as number[] }));

/**
 * Use it where players pay or receive something, not in requests that only read or that the client sends automatically
 * at login.
 */
export function requireOpen(
  player: Player,
  module: ModuleName | number,
  error: ErrorName = "Common_NotOpen",
) {
  if (!isOpen(player, module)) refuse(error);
}

/** A module stays open even if its conditions are no longer fulfilled. */
export function isOpen(player: Player, module: ModuleName | number) {
  const id = typeof module === "number" ? module : ModuleId[module].id;
  const row = player.tables.t_module[id];
  const { opened } = moduleState(player);
  if (!row || opened.includes(id)) return true;
  if (!meetsConditions(player, row)) return false;
  if (!player.world.isReading) opened.push(id);
  return true;
}

export function meetsConditions(player: Player, row: Conditions) {
  return areFulfilled(row, (kind) => measure(player, kind));
}

export function announceOpenedModules(player: Player) {
  const { world } = player;
  const hooks = rulesOf(player).hooks("opened");
  for (const name of new Set(hooks.flatMap((hook) => Object.keys(hook) as ModuleName[]))) {
    const { id } = ModuleId[name];
    if (moduleState(player).told.includes(id) || !isOpen(player, id)) continue;
    moduleState(player).told.push(id);
    for (const hook of hooks) world.tryOrLog(player, `the opening of ${name}`, () => hook[name]?.(player));
  }
}

export function openModulesFor(player: Player, measures: { [Name in Kind]?: number }) {
  const rows = player.rows("t_module").filter((row) => areFulfilled(row, (kind) => measures[kind] ?? 0));
  moduleState(player).opened = rows.map(({ id }) => id);
}

function areFulfilled({ condition = [], openType }: Conditions, valueFor: (kind: Kind) => number) {
  const results = condition.flatMap(({ type, val, value = 0 }) => {
    if (type === NEVER) return false;
    const kind = ModuleOpenConditionType[type] as Kind | undefined;
    if (!kind || UNTESTED.includes(kind)) return [];
    const threshold = val || value;
    // A condition for the tower names the floor to reach. `valueFor` returns the floors won, which is one less.
    if (kind === "Tower") return valueFor(kind) + 1 >= threshold;
    // A condition for chapters names the one that must be won. `valueFor` returns the current one, which isn't won yet.
    return kind === "Chapter" ? threshold === 0 || valueFor(kind) > threshold : valueFor(kind) >= threshold;
  });
  return !results.includes(false) || ((openType || ANY) === ANY && results.includes(true));
}
