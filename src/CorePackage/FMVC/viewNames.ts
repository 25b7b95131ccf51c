import type { View, ViewArgs } from "./View";

declare global {
  /** The screens by name. Whoever registers some adds them: `interface Views extends Instances<typeof views> {}`. */
  interface Views {}

  /** For a record of classes, the record of their instances. */
  type Instances<Classes> = {
    [Name in keyof Classes]: Classes[Name] extends new () => infer Instance ? Instance : never;
  };
}

export type ViewName = keyof Views;

/** A name that stands in the code must be that of a screen; one that comes from data can't be checked. */
export type KnownView<Name extends string> = string extends Name ? Name : ViewName;

export type ViewNamed<Name> = Name extends keyof Views ? Views[Name] : View;

export type AnyArgs = ViewArgs & Record<string, any>;

/** What the screen declares as its `_args`, and what every screen takes. */
export type ViewArgsOf<Name> = Name extends keyof Views
  ? Views[Name] extends { _args: infer Own }
    ? keyof Own extends never
      ? ViewArgs
      : Own & ViewArgs
    : never
  : AnyArgs;

/** What follows the name when a screen is opened: the arguments may stay away if none of them is needed. */
export type OpenArguments<Name> =
  Record<never, never> extends ViewArgsOf<Name>
    ? [args?: ViewArgsOf<Name>, onOpened?: (view?: ViewNamed<Name>) => void]
    : [args: ViewArgsOf<Name>, onOpened?: (view?: ViewNamed<Name>) => void];
