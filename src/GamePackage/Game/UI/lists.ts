import type { UIObject } from "#uikit";
import type { TimerOwner } from "../FMVC/Core/BindView";

// Small things that windows do with their lists.

/** Seconds from one cell's coming to the next one's. */
const STAGGER = 0.06;

/** Fills a list at once, for one whose height is needed now or that lies within another's row. */
export function withSyncInit<List extends { isAsyncInit: boolean }>(list: List) {
  list.isAsyncInit = false;
  return list;
}

/** The rows of a list that shows so many things side by side. */
export function chunksOf<Thing>(count: number, things: readonly Thing[]) {
  return Array.from({ length: Math.ceil(things.length / count) }, (_, i) =>
    things.slice(i * count, (i + 1) * count),
  );
}

/** The things, followed by free places up to so many in all. */
export const padToLength = <Thing>(things: readonly Thing[], places: number) =>
  Array.from({ length: Math.max(places, things.length) }, (_, place) => things.at(place));

/** Hides a cell until those before it have come. */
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
