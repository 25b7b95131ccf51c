import type { EventArgsOf, EventHandler, EventOwner } from "./Dispatcher";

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
  const names = new Set<string>();
  for (const level of declaredIn)
    for (const name of Object.getOwnPropertyNames(level)) {
      if (name.indexOf("_", 2) < 1 || excluded[name]) continue;
      // What is made when it is read may take long.
      if (!Object.getOwnPropertyDescriptor(level, name)?.get) names.add(name);
    }
  return [...names]
    .map((name): [string, EventHandler] => [name, handlerNamed(owner, name)])
    .filter(([, member]) => typeof member === "function");
}

export const handlerNamed = (holder: object, event: string): EventHandler => Reflect.get(holder, event);

/** The object and its prototypes, without the one that all objects share. */
function lineage(owner: object) {
  const levels: object[] = [];
  for (let level = owner; level && level !== Object.prototype; level = Object.getPrototypeOf(level)) {
    levels.push(level);
  }
  return levels;
}

type IsHandlerName<Name> = Name extends `${infer _First}${infer _Second}${infer Rest}`
  ? Rest extends `${string}_${string}`
    ? true
    : false
  : false;

type ExcludedBy<Owner> = Owner extends { excludebindMapFun(): infer Names }
  ? string extends keyof Names
    ? never
    : keyof Names
  : never;

type HandlerOf<Name extends string> = (event: any, ...args: EventArgsOf<Name>) => unknown;

type FaultOf<Name extends string, Member> = Member extends (...args: never) => unknown
  ? Name extends keyof EventNames
    ? Member extends HandlerOf<Name>
      ? never
      : `${Name} doesn't take what its event brings: first the event's name, then its arguments`
    : `${Name} is named like a handler, but there is no such event or push`
  : never;

/** Fits a class whose handlers are right; otherwise it is the fault in words, which the compiler then quotes. */
export type ValidHandlers<Owner> = [HandlerFaults<Owner>] extends [never] ? unknown : HandlerFaults<Owner>;

/** In words, what is wrong with a class's handlers; `never` when all is well. */
export type HandlerFaults<Owner> = {
  [Name in Exclude<keyof Owner & string, ExcludedBy<Owner>>]: IsHandlerName<Name> extends true
    ? FaultOf<Name, Owner[Name]>
    : never;
}[Exclude<keyof Owner & string, ExcludedBy<Owner>>];
