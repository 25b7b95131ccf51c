import type { Size } from "./listLayout";
import type { UIObject } from "./UIObject";

/** How the items of a list get their objects: `PlainRows` or `VirtualRows`. */
export interface ListRows {
  readonly isVirtual: boolean;
  /** The usual size of an item. */
  readonly sample: Size;
  /** Number of the list's items, even if some of them aren't built yet. */
  readonly count: number;
  /** Sets the number of items, and renders all visible ones again, even if the number is the same. */
  setCount(count: number): void;
  /** Returns the object that shows an item, or null if there is none at the moment. */
  objectOf(index: number): UIObject | null;
  indexOf(object: UIObject): number;
  /** Returns the height (or width, in horizontal lists) of the first `count` items, at least `least`. */
  lengthToFit(count: number, least: number): number;
  scrollTo(index: number, animated: boolean, setFirst: boolean): void;
  /** Called when the list has been scrolled. */
  scrolled(): void;
  /** Called when the list has got another size. */
  resized(): void;
  /** Places the items after they or the list have changed. */
  measure(): void;
}
