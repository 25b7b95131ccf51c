import { UiKitUtil } from "#core";
import { type Point, tween } from "#engine";
import type { Part, UIObject } from "#uikit";
import { clamp } from "../../Utils/MathUtil";

/** The target of a bubble: its centre on the screen, and its size there. */
export interface Anchor {
  pos: Point;
  size?: { width: number; height: number };
}

type Bubble = Part<"UIPublic_Window/GameTipsFrame"> | Part<"ItemTips/ItemTipsFrame">;

/** Minimum distance between the tip of a text bubble's pointer and the bubble's side, because of the round corners. */
const CORNER = 28;
/** Minimum distance between a text bubble and the sides of the screen, in UI units. */
const EDGE = 12;
/** Height of a text bubble's pointer outside the bubble, in UI units. */
const POINTER = 10;
/** Duration of a bubble's opening animation in seconds. */
const APPEAR = 0.12;

export const widestBubble = () => UiKitUtil.getRootViewWidth() - 2 * EDGE;

/** Returns a UI object's centre in screen coordinates. */
export const screenCenterOf = (object: UIObject) => object.localToGlobal(object.width / 2, object.height / 2);

export function anchorOf(object: UIObject): Required<Anchor> {
  const { width, height, scaleX, scaleY } = object;
  return {
    pos: screenCenterOf(object),
    size: { width: width * scaleX, height: height * scaleY },
  };
}

/**
 * Places a bubble above its target if the target is in the lower half of the screen, and otherwise below it, always
 * inside the screen. The lower half begins `lowerBy` units below the middle.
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
