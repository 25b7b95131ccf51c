import type { EventArgsOf, EventHandler, EventOwner } from "./Dispatcher";

/** An object whose methods handle the events that they are named after. */
export interface BoundOwner extends EventOwner {
  /** Its keys are the names of methods that look like event handlers, but aren't. */
  excludebindMapFun?(): Record<string, unknown>;
}

/** Handlers are the methods with a "_" after the second character, such as `Bag_PostBagInfos` and `view_open`. */
export function handlersOf(owner: BoundOwner, declaredIn = lineage(owner)): [event: string, EventHandler][] {
  const excluded = owner.excludebindMapFun?.() ?? {};
  const names = new Set<string>();
  for (const level of declaredIn)
    for (const name of Object.getOwnPropertyNames(level)) {
      if (name.indexOf("_", 2) < 1 || excluded[name]) continue;
      // Skip getters: calling them may be slow.
      if (!Object.getOwnPropertyDescriptor(level, name)?.get) names.add(name);
    }
  return [...names]
    .map((name): [string, EventHandler] => [name, handlerNamed(owner, name)])
    .filter(([, member]) => typeof member === "function");
}

export const handlerNamed = (holder: object, event: string): EventHandler => Reflect.get(holder, event);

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

/** Compiles if all handlers of the class are valid. Otherwise the compiler's error quotes what is wrong. */
export type ValidHandlers<Owner> = [HandlerFaults<Owner>] extends [never] ? unknown : HandlerFaults<Owner>;

export type HandlerFaults<Owner> = {
  [Name in Exclude<keyof Owner & string, ExcludedBy<Owner>>]: IsHandlerName<Name> extends true
    ? FaultOf<Name, Owner[Name]>
    : never;
}[Exclude<keyof Owner & string, ExcludedBy<Owner>>];
