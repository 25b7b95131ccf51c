import { tweenValue } from "#engine";
import type { UIComponent, UIObject } from "#uikit";

/** How large a screen starts, and for how many seconds it grows. A pop-up overshoots to 103 %. */
const ARRIVALS = {
  window: { from: 0.92, seconds: 0.18, ease: "quadOut" },
  popup: { from: 0.7, seconds: 0.24, ease: "backOut" },
};

/** Lets a screen grow from its middle and become clear. The ground behind it only darkens. */
export function arrive(root: UIComponent, ground: UIObject, kind: keyof typeof ARRIVALS) {
  const { from, seconds, ease } = ARRIVALS[kind];
  root.setPivot(0.5, 0.5, false);
  ground.setPivot(0.5, 0.5, false);
  // Who measures the screen as soon as it is built finds all in its final place.
  root.alpha = 0;
  const onStep = (share: number) => {
    if (!root.isValid || !ground.isValid) return;
    const scale = share === 1 ? 1 : from + (1 - from) * share;
    root.setScale(scale);
    ground.setScale(1 / scale);
    root.alpha = Math.min(1, share);
  };
  tweenValue(0, 1, seconds, { onStep, ease });
}
