import type { Size } from "./listLayout";
import type { UIObject } from "./UIObject";

/** How the items of a list get their objects: `PlainRows` or `VirtualRows`. */
export interface ListRows {
  readonly isVirtual: boolean;
  /** The usual size of an item. */
  readonly sample: Size;
  readonly count: number;
  setCount(count: number): void;
  objectOf(index: number): UIObject | null;
  indexOf(object: UIObject): number;
  /** See `UIList.resizeToFit`. */
  lengthToFit(count: number, least: number): number;
  scrollTo(index: number, animated: boolean, setFirst: boolean): void;
  scrolled(): void;
  resized(): void;
  /** Arranges the items after they or the list have changed. */
  measure(): void;
}
