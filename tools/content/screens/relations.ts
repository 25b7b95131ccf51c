import type { RelationData } from "../../../src/uikit/packageFormat";
import type { Rect } from "./Box";

/** Shares of the component's growth by which an element is moved (x, y) and enlarged (width, height). */
export interface Growth {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The element as designed, in a component that is wider by `wider`, and in one that is higher by `higher`. */
export function growthOf(designed: Rect, wide: Rect, high: Rect, wider: number, higher: number): Growth {
  const share = (grown: number, before: number, by: number) =>
    Math.round(((grown - before) / by) * 10_000) / 10_000;
  return {
    x: share(wide.x, designed.x, wider),
    width: share(wide.width, designed.width, wider),
    y: share(high.y, designed.y, higher),
    height: share(high.height, designed.height, higher),
  };
}

export function relationsOf({ x, y, width, height }: Growth): RelationData[] {
  const sides = [
    ...alongAxis(x, width, ["left", "center", "right", "width"]),
    ...alongAxis(y, height, ["top", "middle", "bottom", "height"]),
  ];
  return sides.length > 0 ? [{ target: "", sides }] : [];
}

function alongAxis(place: number, size: number, [start, middle, end, length]: string[]) {
  if (size === 0) {
    if (place === 0) return [];
    if (place === 0.5) return [`${middle}-${middle}`];
    if (place === 1) return [`${end}-${end}`];
    return [`${start}-${place}`];
  }
  const sides = [size === 1 ? `${length}-${length}` : `${length}-${size}`];
  if (place !== 0) sides.unshift(`${start}-${place}`);
  return sides;
}
