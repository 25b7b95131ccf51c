import type { UIObject } from "#uikit";
import type { TimerOwner } from "../FMVC/Core/BindView";

/** Seconds between two cells. */
const STAGGER = 0.06;

/** Otherwise a list that can scroll may get its rows over several frames, and its height isn't known at once. */
export function withSyncInit<List extends { isAsyncInit: boolean }>(list: List) {
  list.isAsyncInit = false;
  return list;
}

export function chunksOf<Item>(count: number, items: readonly Item[]) {
  return Array.from({ length: Math.ceil(items.length / count) }, (_, i) =>
    items.slice(i * count, (i + 1) * count),
  );
}

export const padToLength = <Item>(items: readonly Item[], minLength: number) =>
  Array.from({ length: Math.max(minLength, items.length) }, (_, index) => items.at(index));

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
