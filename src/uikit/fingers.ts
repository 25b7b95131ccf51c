import type { Point, Touch, TouchKind } from "#engine";
import { uiContext } from "./uiContext";

/** In UI coordinates. */
export function screenPoint(touch: Touch): Point {
  const point = uiContext.top?.globalToLocal({ x: touch.x, y: touch.y }) ?? { x: touch.x, y: touch.y };
  return { x: point.x, y: -point.y };
}

/** What each finger scrolls or drags, by the finger's id. The first object to claim a finger keeps it. */
export const fingerOwners = new Map<number, object>();

type Watcher = (touch: Touch) => void;

/** Until the finger is lifted, whatever it touches. Returns a function that stops it earlier. */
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
