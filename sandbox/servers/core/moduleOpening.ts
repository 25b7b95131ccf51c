import { measure } from "./counters";
import { ModuleId, type ModuleName, ModuleOpenConditionType } from "./enums";
import { memory } from "./memory";
import type { Player } from "./Player";
import { type ErrorName, refuse } from "./refusal";

type Kind = keyof typeof ModuleOpenConditionType;

/** A row of any table with a list of conditions. */
export interface Conditions {
  condition?: readonly { type: number; val?: number; value?: number }[];
  /** 2, 0 or none: one met condition is enough. */
  openType?: number;
}

const NEVER = -1;
const ANY = 2;
const UNTESTED: Kind[] = ["ActiveDay", "SexInfo", "Career"];

/** `told`: of these the features know. */
const gates = memory("core.gates", () => ({ opened: [] as number[], told: [] as number[] }));

/** Gate what pays or grants; never what only reads, or what the client sends by itself at login. */
export function requireOpen(
  player: Player,
  module: ModuleName | number,
  ground: ErrorName = "Common_NotOpen",
) {
  if (!isOpen(player, module)) refuse(ground);
}

/** What has opened stays open. A module without a row is. */
export function isOpen(player: Player, module: ModuleName | number) {
  const id = typeof module === "number" ? module : ModuleId[module].id;
  const row = player.tables.t_module[id];
  const { opened } = gates(player);
  if (!row || opened.includes(id)) return true;
  if (!meetsConditions(player, row)) return false;
  if (!player.world.isReading) opened.push(id);
  return true;
}

export function meetsConditions(player: Player, row: Conditions) {
  return holds(row, (kind) => measure(player, kind));
}

/** Tells the features what has opened. Nobody announces it: the core asks after every action. */
export function announceOpenedModules(player: Player) {
  const { world } = player;
  const hooks = world.rules.hooks("opened");
  for (const name of new Set(hooks.flatMap((hook) => Object.keys(hook) as ModuleName[]))) {
    const { id } = ModuleId[name];
    if (gates(player).told.includes(id) || !isOpen(player, id)) continue;
    gates(player).told.push(id);
    for (const hook of hooks) world.tryOrLog(player, `the opening of ${name}`, () => hook[name]?.(player));
  }
}

/** Opens the modules that are open to somebody of these measures. */
export function openModulesFor(player: Player, measures: { [Name in Kind]?: number }) {
  const rows = player.rows("t_module").filter((row) => holds(row, (kind) => measures[kind] ?? 0));
  gates(player).opened = rows.map(({ id }) => id);
}

function holds({ condition = [], openType }: Conditions, standing: (kind: Kind) => number) {
  const verdicts = condition.flatMap(({ type, val, value = 0 }) => {
    if (type === NEVER) return false;
    const kind = ModuleOpenConditionType[type] as Kind | undefined;
    if (!kind || UNTESTED.includes(kind)) return [];
    const threshold = val || value;
    // The measure is the floors that are won; the condition names the one that is reached.
    if (kind === "Tower") return standing(kind) + 1 >= threshold;
    // The measure is the chapter that is reached; the condition names the one to be won.
    return kind === "Chapter" ? threshold === 0 || standing(kind) > threshold : standing(kind) >= threshold;
  });
  return !verdicts.includes(false) || ((openType || ANY) === ANY && verdicts.includes(true));
}
