import type { ViewNamed } from "#core";
import type { UIList, UIObject } from "#uikit";

/** What the compiler knows nothing about: all names below it pass. */
type Unchecked = UIObject & { ui: any };

type Child<Parent, Name> = Name extends `${number}`
  ? Parent extends { getRows(): readonly (infer Row)[] }
    ? UIObject extends Row
      ? Unchecked
      : Row
    : Parent extends UIList | Unchecked
      ? Unchecked
      : never
  : Parent extends { ui: infer Ui }
    ? string extends keyof Ui
      ? Unchecked
      : Name extends keyof Ui
        ? Ui[Name]
        : never
    : never;

type Below<Parent, Path> = Path extends `${infer Name}.${infer Rest}`
  ? Below<Child<Parent, Name>, Rest>
  : Child<Parent, Path>;

/** What a path leads to in a screen. Names that are put together at run time can't be checked. */
export type PartAt<Name, Path> = string extends Name | Path ? Unchecked : Below<ViewNamed<Name>, Path>;

/** The path itself, if the screen has it: "frame.closeButton", "list.2.btn_get". */
export type PathIn<Name, Path> = [PartAt<Name, Path>] extends [never] ? "a path of this screen" : Path;
