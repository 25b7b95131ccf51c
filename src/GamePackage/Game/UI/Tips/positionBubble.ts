import { UiKitUtil } from "#core";
import { type Point, tween } from "#engine";
import type { Part, UIObject } from "#uikit";
import { clamp } from "../../Utils/MathUtil";

/** Centre and size of a bubble's target on the screen. */
export interface Anchor {
  pos: Point;
  size?: { width: number; height: number };
}

type Bubble = Part<"UIPublic_Window/GameTipsFrame"> | Part<"ItemTips/ItemTipsFrame">;

/** Minimum distance between the pointer's tip and the bubble's side, because of the round corners. */
const CORNER = 28;
/** Minimum distance to the sides of the screen, in UI units. */
const EDGE = 12;
/** Height of the pointer outside the bubble, in UI units. */
const POINTER = 10;
/** Seconds. */
const APPEAR = 0.12;

export const widestBubble = () => UiKitUtil.getRootViewWidth() - 2 * EDGE;

export const screenCenterOf = (object: UIObject) => object.localToGlobal(object.width / 2, object.height / 2);

export function anchorOf(object: UIObject): Required<Anchor> {
  const { width, height, scaleX, scaleY } = object;
  return {
    pos: screenCenterOf(object),
    size: { width: width * scaleX, height: height * scaleY },
  };
}

/**
 * Above the target if that is in the lower half of the screen, otherwise below it, always inside the screen. The lower
 * half begins `lowerBy` units below the middle.
 */
export function positionBubble(bubble: Bubble, { pos, size }: Anchor, lowerBy = 0) {
  const { parent, width, height } = bubble;
  if (!parent) return;
  const anchor = parent.globalToLocal(pos);
  const corner = parent.globalToLocal(0, 0);
  const [screenWidth, screenHeight] = [UiKitUtil.getRootViewWidth(), UiKitUtil.getRootViewHeight()];
  const away = (size?.height ?? 0) / 2 + POINTER;
  const isAbove = pos.y > screenHeight / 2 + lowerBy;
  const y = isAbove ? anchor.y - away - height : anchor.y + away;
  bubble.setPosition(
    clamp(anchor.x - width / 2, corner.x + EDGE, corner.x + screenWidth - width - EDGE),
    clamp(y, corner.y, corner.y + screenHeight - height),
  );
  // A bubble that doesn't fit between its target and the edge of the screen covers the target, and has no pointer.
  bubble.setPages({ pointer: bubble.y !== y ? "none" : isAbove ? "down" : "up" });
  for (const pointer of [bubble.ui.pointerUp, bubble.ui.pointerDown])
    pointer.x = clamp(anchor.x - bubble.x, CORNER, width - CORNER) - pointer.width / 2;
  bubble.visible = true;
  bubble.alpha = 0;
  tween(bubble).to(APPEAR, { alpha: 1 }).start();
}
