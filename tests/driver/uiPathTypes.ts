import type { ViewNamed } from "#core";
import type { UIList, UIObject } from "#uikit";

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

/** If the path is put together at run time, the compiler can't check it. */
export type PartAt<Name, Path> = string extends Name | Path ? Unchecked : Below<ViewNamed<Name>, Path>;

/**
 * An element's path, such as "frame.closeButton" or "list.2.btn_get". The compiler refuses names that don't exist in
 * the screen, except below `Unchecked` elements.
 */
export type PathIn<Name, Path> = [PartAt<Name, Path>] extends [never] ? "a path of this screen" : Path;
