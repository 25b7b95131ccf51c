import { UiKitUtil } from "#core";
import { type Point, tween } from "#engine";
import type { Part, UIObject } from "#uikit";
import { clamp } from "../../Utils/MathUtil";

/** What a bubble points at: its middle on the screen, and how large it is shown. */
export interface Anchor {
  pos: Point;
  size?: { width: number; height: number };
}

type Bubble = Part<"UIPublic_Window/GameTipsFrame"> | Part<"ItemTips/ItemTipsFrame">;

/** So far from a bubble's side its pointer's tip stays, clear of the round corner. */
const CORNER = 28;
/** A bubble keeps so far from the screen's sides. */
const EDGE = 12;
/** By this much the pointer stands out. */
const POINTER = 10;
/** Seconds. */
const APPEAR = 0.12;

export const widestBubble = () => UiKitUtil.getRootViewWidth() - 2 * EDGE;

/** On the screen. */
export const screenCenterOf = (object: UIObject) => object.localToGlobal(object.width / 2, object.height / 2);

export function anchorOf(object: UIObject): Required<Anchor> {
  const { width, height, scaleX, scaleY } = object;
  return {
    pos: screenCenterOf(object),
    size: { width: width * scaleX, height: height * scaleY },
  };
}

/**
 * Shows a bubble above an anchor of the screen's lower half, below one of the upper half, and always within the screen.
 * The lower half begins `lowerBy` below the middle.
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
  // One that is too high to stand beside its anchor covers it.
  bubble.setPages({ pointer: bubble.y !== y ? "none" : isAbove ? "down" : "up" });
  for (const pointer of [bubble.ui.pointerUp, bubble.ui.pointerDown])
    pointer.x = clamp(anchor.x - bubble.x, CORNER, width - CORNER) - pointer.width / 2;
  bubble.visible = true;
  bubble.alpha = 0;
  tween(bubble).to(APPEAR, { alpha: 1 }).start();
}
