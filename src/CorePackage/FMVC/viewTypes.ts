import type { View, ViewArgs } from "./View";

declare global {
  /**
   * Screens by name. Each feature, and the login, adds the ones that it registers: `interface Views extends
   * Instances<typeof views> {}`.
   */
  interface Views {}

  type Instances<Classes> = {
    [Name in keyof Classes]: Classes[Name] extends new () => infer Instance ? Instance : never;
  };
}

export type ViewName = keyof Views;

/** A name written in code must be that of an existing screen; names from data can't be checked. */
export type KnownView<Name extends string> = string extends Name ? Name : ViewName;

export type ViewNamed<Name> = Name extends keyof Views ? Views[Name] : View;

export type AnyArgs = ViewArgs & Record<string, any>;

export type ViewArgsOf<Name> = Name extends keyof Views
  ? Views[Name] extends { _args: infer Own }
    ? keyof Own extends never
      ? ViewArgs
      : Own & ViewArgs
    : never
  : AnyArgs;

/** What follows the screen's name. `args` can be left out if all its fields are optional. */
export type OpenArguments<Name> =
  Record<never, never> extends ViewArgsOf<Name>
    ? [args?: ViewArgsOf<Name>, onOpened?: (view?: ViewNamed<Name>) => void]
    : [args: ViewArgsOf<Name>, onOpened?: (view?: ViewNamed<Name>) => void];
