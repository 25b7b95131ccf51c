import type { Point, Touch } from "#engine";
import { KitEvent } from "./events";
import { fingerOwners, followFinger, screenPoint } from "./fingers";
import type { UIObject } from "./UIObject";
import { uiContext } from "./uiContext";

/** In UI units. After a shorter movement, the finger can still click. */
const DRAG_DISTANCE = 10;

/** Other fingers can't drag objects meanwhile. */
let isAnyDragged = false;

export function drag(
  object: UIObject,
  finger: number,
  start: Point,
  emit: (type: string, touch: Touch) => void,
) {
  const place = { x: object.x, y: object.y };
  // The parent may be scaled.
  const inParent = (point: Point) => object.parent?.globalToLocal(point) ?? point;
  const from = inParent(start);
  let begun = false;
  const stop = followFinger(
    finger,
    (touch) => {
      const now = screenPoint(touch);
      if (!begun) {
        if (fingerOwners.has(finger)) return stop();
        if (Math.hypot(now.x - start.x, now.y - start.y) < DRAG_DISTANCE) return;
        if (isAnyDragged) {
          touch.cancelClick();
          return stop();
        }
        begun = true;
        isAnyDragged = true;
        fingerOwners.set(finger, object);
        emit(KitEvent.DragStart, touch);
      }
      touch.cancelClick();
      const to = inParent(now);
      object.setPosition(place.x + to.x - from.x, place.y + to.y - from.y);
      emit(KitEvent.DragMove, touch);
    },
    (touch) => {
      if (!begun) return;
      fingerOwners.delete(finger);
      isAnyDragged = false;
      emit(KitEvent.DragEnd, touch);
      if (!touch.isCancelled) dropOn(touch, object);
    },
  );
}

/**
 * The event goes to the object under the finger, behind the dragged one, or to the nearest of its parents that listens
 * for it.
 */
function dropOn(touch: Touch, object: UIObject) {
  const { touchable } = object;
  object.touchable = false;
  const under = uiContext.touches?.nodesAt(touch.x, touch.y) ?? [];
  object.touchable = touchable;
  for (const node of under) {
    const owner = node.owner as UIObject | null;
    if (owner?.hasListener?.(KitEvent.Drop)) return owner.emit(KitEvent.Drop, owner, object);
  }
}
