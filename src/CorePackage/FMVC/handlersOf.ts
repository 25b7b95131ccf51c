import type { EventHandler, EventOwner } from "./Dispatcher";

/** An owner whose methods become handlers by their names. */
export interface BoundOwner extends EventOwner {
  /** Methods that look like handlers and are none. */
  excludebindMapFun?(): Record<string, unknown>;
}

/**
 * The methods that handle the event of their own name: those with a "_" after their second character,
 * such as `Bag_PostBagInfos` and `view_open`. `declaredIn` lists the objects that may declare them.
 */
export function handlersOf(owner: BoundOwner, declaredIn = lineage(owner)): [event: string, EventHandler][] {
  const excluded = owner.excludebindMapFun?.() ?? {};
  const names = new Set(declaredIn.flatMap((level) => Object.getOwnPropertyNames(level)));
  return [...names]
    .filter((name) => name.indexOf("_", 2) > 0 && !excluded[name])
    .map((name): [string, EventHandler] => [name, (owner as any)[name]])
    .filter(([, member]) => typeof member === "function");
}

/** The object and its prototypes, without the one that all objects share. */
function lineage(owner: object) {
  const levels: object[] = [];
  for (let level = owner; level && level !== Object.prototype; level = Object.getPrototypeOf(level)) {
    levels.push(level);
  }
  return levels;
}
