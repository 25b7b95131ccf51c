import type { Node, Point, Touch, Touches, TouchKind } from "#engine";

/** What the whole UI stands on: the root sets it once. */
export const ground: { top: Node | null; touches: Touches | null } = { top: null, touches: null };

/** Where a touch is on the screen of the UI: from its upper left corner, y down. */
export function screenPoint(touch: Touch): Point {
  const point = ground.top?.globalToLocal({ x: touch.x, y: touch.y }) ?? { x: touch.x, y: touch.y };
  return { x: point.x, y: -point.y };
}

/** Who scrolls or drags by a finger: the first to claim it keeps it. */
export const claims = new Map<number, object>();

type Watcher = (touch: Touch) => void;

/** Watches one finger until it leaves, whatever it touches. The answer ends it early. */
export function followFinger(id: number, onMove: Watcher, onEnd: Watcher) {
  const watchers = ground.touches?.watchers;
  const watch = (kind: TouchKind, touch: Touch) => {
    if (touch.id !== id) return;
    if (kind === "move") return onMove(touch);
    stop();
    if (kind === "end" || kind === "cancel") onEnd(touch);
  };
  const stop = () => void watchers?.delete(watch);
  watchers?.add(watch);
  return stop;
}
