import { isWithinTap, later, runSafely, tween, tweenValue } from "#engine";
import { type UIComponent, type UIObject, UIRoot } from "#uikit";

/** How large a screen starts, and for how many seconds it grows. A pop-up overshoots to 103 %. */
const ARRIVALS = {
  window: { from: 0.92, seconds: 0.18, ease: "quadOut" },
  popup: { from: 0.7, seconds: 0.24, ease: "backOut" },
};

const DEPARTURE = { to: 0.94, seconds: 0.12 };

/** The grounds of the screens that have arrived. */
const grounds = new WeakMap<UIObject, UIObject>();
const arriving = new WeakSet<UIObject>();

/** Seconds until a window covers all of what it has put out of sight. */
export const COVER_SECONDS = ARRIVALS.window.seconds;

/** For so many seconds the screen takes no touches, and keeps them from what it covers. */
export function ignoreTouches(root: UIObject, seconds: number) {
  const { node } = root;
  node.swallowsTouches = true;
  later(seconds, () => (node.swallowsTouches = false));
}

/** For a screen, or a part of one, that is about to go out of sight: a second tap on it isn't meant for what lies behind. */
export function blockTapsBehind(root: UIObject, seconds?: number) {
  UIRoot.instance.stage.touches.ignoreSecondTapOn(root.node, seconds);
}

/** For what a second tap on the same spot would undo: what runs now was started by the first. */
export function ignoreSecondTap() {
  if (isWithinTap()) UIRoot.instance.stage.touches.ignoreSecondTap();
}

/** Lets a screen grow from its middle and become clear. The ground behind it only darkens, and the bar of pages stands still. */
export function animateIn(root: UIComponent, ground: UIObject, kind: keyof typeof ARRIVALS) {
  const { from, seconds, ease } = ARRIVALS[kind];
  grounds.set(root, ground);
  arriving.add(root);
  const bar = root.getChild<UIObject>("bottomBtnBar");
  const fading = bar ? root.children.filter((part) => part !== bar) : [root];
  const steady = bar ? [ground, bar] : [ground];
  root.setPivot(0.5, 0.5, false);
  ground.setPivot(0.5, 0.5, false);
  bar?.setPivot((root.width / 2 - bar.x) / bar.width, (root.height / 2 - bar.y) / bar.height, false);
  const show = (alpha: number, isDrawn: boolean) => {
    for (const part of fading) {
      part.alpha = alpha;
      part.node.isDrawn = isDrawn;
    }
  };
  // Who measures the screen as soon as it is built finds all in its final place.
  // The frame in which it was built has had work enough, and would show next to nothing of it.
  show(0, false);
  let steps = 0;
  const onStep = (share: number) => {
    if (!root.isValid || !ground.isValid) return;
    const scale = share === 1 ? 1 : from + (1 - from) * share;
    root.setScale(scale);
    for (const part of steady) part.setScale(1 / scale);
    show(Math.min(1, share), share >= 1 || ++steps > 1);
    if (share >= 1) arriving.delete(root);
  };
  tweenValue(0, 1, seconds, { onStep, ease });
}

/** Seconds within which the screen has arrived. */
export const entranceSeconds = (root: UIObject) => (arriving.has(root) ? ARRIVALS.popup.seconds : 0);

/** What a window has just put out of sight stays under it while it arrives, or the screen would blink. */
export function keepDrawnUntilCovered(root: UIObject, covered: (UIObject | null | undefined)[]) {
  if (arriving.has(root)) for (const object of covered) object?.node.keepDrawn(COVER_SECONDS);
}

/** The same for a window that may be closed at any moment: a still of it stays. */
export function leaveSnapshot(covered: UIObject, root: UIObject) {
  if (!arriving.has(root)) return;
  runSafely("nothing stands in for a covered window", () => {
    const still = UIRoot.instance.stage.snapshot(covered.node);
    if (still) later(COVER_SECONDS, () => still.destroy());
  });
}

/**
 * For a screen that is about to go out of sight. If it has arrived, a still of it shrinks and fades in its place. The
 * screen itself goes at once, for code and fingers alike.
 */
export function animateOut(root: UIObject | null) {
  const ground = root && grounds.get(root);
  if (!ground?.isValid || !root) return;
  const { to, seconds } = DEPARTURE;
  // The ground must cover the screen to the last.
  const { scaleX } = ground;
  ground.setScale(scaleX / to);
  runSafely("a screen can't be seen off", () => {
    const still = UIRoot.instance.stage.snapshot(root.node, 1 / to);
    if (!still) return;
    tween(still)
      .to(seconds, { scale: to, opacity: 0 }, "quadOut")
      .call(() => still.destroy())
      .start();
  });
  ground.setScale(scaleX);
}
