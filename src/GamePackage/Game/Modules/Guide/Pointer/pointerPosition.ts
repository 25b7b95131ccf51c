/** Positions are in px from the page's upper left corner. */

import type { Point } from "#engine";
import { clamp } from "#game";
import type { UIObject } from "#uikit";
import { type GuideRecord, parseNumbers } from "../guideTableTypes";
import type { Target } from "./findTarget";

export interface Area extends Point {
  width: number;
  height: number;
}

export interface Placing {
  hole: Area;
  hand: Point;
}

const MIN_HOLE_HEIGHT = 20;
/** From the page's edges. */
const [HOLE_MARGIN, MARGIN] = [3, 10];

/**
 * `pointType` is the index into this array. When it is 0 or unset the result is undefined, as it
 * is for 3 and 4 if the target isn't in a list.
 */
export const pointedNode = ({ found, event, list, item }: Target, { pointType }: GuideRecord) =>
  [undefined, found, event, list, item][pointType ?? 0];

/**
 * Converts two opposite corners instead of copying the size, so that scaling between object and
 * page is included.
 */
export function areaOf(object: UIObject, page: UIObject): Area {
  const { x, y } = object.localToObject({ x: 0, y: 0 }, page);
  const end = object.localToObject({ x: object.width, y: object.height }, page);
  return { x, y, width: end.x - x, height: end.y - y };
}

export function placingOf(
  page: UIObject,
  target: Target,
  record: GuideRecord,
  isHome: boolean,
): Placing | undefined {
  // Without a pointed node there is no check for being off screen, and the hand is placed relative
  // to the hole instead.
  const node = pointedNode(target, record);
  const pointed = node && areaOf(node, page);
  if (pointed && isOffScreen(pointed, page)) return undefined;

  const [kind, left, top, width, height] = parseNumbers(record.winRect);
  // `kind` is an index too. 0, a missing value or an element that doesn't exist all fall back to
  // the page.
  const whole = areaOf([page, node, page, target.event, target.found][kind] ?? page, page);
  // For an element at x 100 that is 200 wide, the shares 0.25 and 0.5 give a hole from x 150 with
  // a width of 100.
  const hole = { ...pointIn(whole, left, top), width: whole.width * width, height: whole.height * height };
  const [handX = 0.5, handY = 0.5] = parseNumbers(record.pointNode);
  const hand = pointIn(pointed ?? hole, handX, handY);
  const [right, bottom] = [page.width - MARGIN, page.height - MARGIN];
  // Clamping moves the hole's corner but keeps its width.
  return {
    hole: {
      x: clamp(hole.x, HOLE_MARGIN, right),
      y: clamp(hole.y, HOLE_MARGIN, bottom),
      width: hole.width,
      height: Math.max(MIN_HOLE_HEIGHT, hole.height),
    },
    hand: { x: clamp(hand.x, MARGIN, isHome ? Infinity : right), y: clamp(hand.y, MARGIN, bottom) },
  };
}

const pointIn = ({ x, y, width, height }: Area, shareX: number, shareY: number) => ({
  x: x + width * shareX,
  y: y + height * shareY,
});

const isOffScreen = ({ x, y, width, height }: Area, page: UIObject) =>
  x > page.width + width / 2 || x < -width / 2 || y > page.height + height / 2 || y < -height / 2;
