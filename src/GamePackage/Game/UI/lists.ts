import type { UIObject } from "#uikit";
import type { TimerOwner } from "../FMVC/Core/BindView";

// Helpers for lists in windows.

/** Seconds between the appearance of two cells of a list. */
const STAGGER = 0.06;

/**
 * Makes a list create all its rows at once. Needed if its height is used immediately, or if it is inside another list's
 * row.
 */
export function withSyncInit<List extends { isAsyncInit: boolean }>(list: List) {
  list.isAsyncInit = false;
  return list;
}

/** Splits an array into rows of `count` elements. */
export function chunksOf<Item>(count: number, items: readonly Item[]) {
  return Array.from({ length: Math.ceil(items.length / count) }, (_, i) =>
    items.slice(i * count, (i + 1) * count),
  );
}

/** Pads an array with undefined up to this length. */
export const padToLength = <Item>(items: readonly Item[], minLength: number) =>
  Array.from({ length: Math.max(minLength, items.length) }, (_, index) => items.at(index));

/** Hides a cell of a list, and shows it a moment later, so that the cells appear one after the other. */
export function showStaggered(
  owner: TimerOwner,
  cell: UIObject & { play(move: "cell_show"): void },
  index: number,
) {
  cell.alpha = 0;
  owner.scheduleOnce(() => {
    cell.alpha = 1;
    cell.play("cell_show");
  }, STAGGER * index);
}
