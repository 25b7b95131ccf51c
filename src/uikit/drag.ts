import type { Point, Touch } from "#engine";
import { KitEvent } from "./events";
import { followFinger, ground, screenPoint } from "./ground";
import type { UIObject } from "./UIObject";

/** A finger that has moved this far drags; before that it may still click. */
const DRAG_DISTANCE = 10;

/** What a finger drags now, if anything. */
export const dragged: { object: UIObject | null } = { object: null };

/** Moves an object along with a finger and tells its start, its way and its end. */
export function drag(
  object: UIObject,
  finger: number,
  start: Point,
  tell: (type: string, touch: Touch) => void,
) {
  const place = { x: object.x, y: object.y };
  let begun = false;
  const stop = followFinger(
    finger,
    (touch) => {
      const now = screenPoint(touch);
      const [dx, dy] = [now.x - start.x, now.y - start.y];
      if (!begun) {
        if (Math.hypot(dx, dy) < DRAG_DISTANCE) return;
        begun = true;
        dragged.object = object;
        tell(KitEvent.DragStart, touch);
      }
      if (dragged.object !== object) return stop();
      touch.cancelClick();
      object.setPosition(place.x + dx, place.y + dy);
      tell(KitEvent.DragMove, touch);
    },
    (touch) => {
      if (!begun) return;
      dragged.object = null;
      tell(KitEvent.DragEnd, touch);
      dropOn(touch, object);
    },
  );
}

/** What lies under the finger, behind the dragged object, hears what was dropped on it. */
function dropOn(touch: Touch, object: UIObject) {
  object.touchable = false;
  const under = ground.touches?.pathAt(touch.x, touch.y) ?? [];
  object.touchable = true;
  for (const node of under) {
    const owner = node.owner as UIObject | null;
    if (owner?.hears?.(KitEvent.Drop)) return owner.emit(KitEvent.Drop, owner, object);
  }
}
