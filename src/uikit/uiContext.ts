import type { Node, Point, Touch, Touches, TouchKind } from "#engine";

/** What the whole UI stands on: the root sets it once. */
export const uiContext: { top: Node | null; touches: Touches | null } = { top: null, touches: null };

/** Where a touch is on the screen of the UI: from its upper left corner, y down. */
export function screenPoint(touch: Touch): Point {
  const point = uiContext.top?.globalToLocal({ x: touch.x, y: touch.y }) ?? { x: touch.x, y: touch.y };
  return { x: point.x, y: -point.y };
}

/** Who scrolls or drags by a finger: the first to claim it keeps it. */
export const fingerOwners = new Map<number, object>();

type Watcher = (touch: Touch) => void;

/** Watches one finger until it leaves, whatever it touches. The answer ends it early. */
export function followFinger(id: number, onMove: Watcher, onEnd: Watcher) {
  const watchers = uiContext.touches?.watchers;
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
