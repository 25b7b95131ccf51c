import { isWithinTap, later, runSafely, tween, tweenValue } from "#engine";
import { type UIComponent, type UIObject, UIRoot } from "#uikit";

/** `from`: initial scale. A pop-up overshoots to 103 %. */
const ENTRANCES = {
  window: { from: 0.92, seconds: 0.18, ease: "quadOut" },
  popup: { from: 0.7, seconds: 0.24, ease: "backOut" },
};

const EXIT = { to: 0.94, seconds: 0.12 };

/** By screen, if it appeared with an animation. */
const backgrounds = new WeakMap<UIObject, UIObject>();
const entering = new WeakSet<UIObject>();

/** Until a new window fully covers the screens that it hides. */
export const COVER_SECONDS = ENTRANCES.window.seconds;

/** They don't reach what is behind the screen either. */
export function ignoreTouches(root: UIObject, seconds: number) {
  const { node } = root;
  node.swallowsTouches = true;
  later(seconds, () => (node.swallowsTouches = false));
}

/** Call this before a screen, or a part of one, is hidden: a quick second tap on it then doesn't hit what is behind. */
export function blockTapsBehind(root: UIObject, seconds?: number) {
  UIRoot.instance.stage.touches.ignoreSecondTapOn(root.node, seconds);
}

/** At the same place, right after the current one. Call this in a click handler whose effect such a tap would undo. */
export function ignoreSecondTap() {
  if (isWithinTap()) UIRoot.instance.stage.touches.ignoreSecondTap();
}

/** The screen grows from its middle and fades in. Its background only fades, and the bottom bar doesn't move. */
export function animateIn(root: UIComponent, background: UIObject, kind: keyof typeof ENTRANCES) {
  const { from, seconds, ease } = ENTRANCES[kind];
  backgrounds.set(root, background);
  entering.add(root);
  const bar = root.getChild<UIObject>("bottomBtnBar");
  const fading = bar ? root.children.filter((part) => part !== bar) : [root];
  const steady = bar ? [background, bar] : [background];
  root.setPivot(0.5, 0.5, false);
  background.setPivot(0.5, 0.5, false);
  bar?.setPivot((root.width / 2 - bar.x) / bar.width, (root.height / 2 - bar.y) / bar.height, false);
  const show = (alpha: number, isDrawn: boolean) => {
    for (const part of fading) {
      part.alpha = alpha;
      part.node.isDrawn = isDrawn;
    }
  };
  // The screen gets its final size and position at once, so that its code can measure it. It isn't drawn in the first,
  // long frame, in which it would be nearly transparent anyway.
  show(0, false);
  let steps = 0;
  const onStep = (share: number) => {
    if (!root.isValid || !background.isValid) return;
    const scale = share === 1 ? 1 : from + (1 - from) * share;
    root.setScale(scale);
    for (const part of steady) part.setScale(1 / scale);
    show(Math.min(1, share), share >= 1 || ++steps > 1);
    if (share >= 1) entering.delete(root);
  };
  tweenValue(0, 1, seconds, { onStep, ease });
}

/** A running entrance animation ends within this time. */
export const entranceSeconds = (root: UIObject) => (entering.has(root) ? ENTRANCES.popup.seconds : 0);

/** For the screens that a window has just hidden, to avoid flickering. */
export function keepDrawnUntilCovered(root: UIObject, covered: (UIObject | null | undefined)[]) {
  if (entering.has(root)) for (const object of covered) object?.node.keepDrawn(COVER_SECONDS);
}

/**
 * Shown until the new window covers the old one completely. The old one itself can't stay visible for that, because it
 * may be closed at any moment.
 */
export function leaveSnapshot(covered: UIObject, root: UIObject) {
  if (!entering.has(root)) return;
  runSafely("the snapshot of a covered window failed", () => {
    const snapshot = UIRoot.instance.stage.snapshot(covered.node);
    if (snapshot) later(COVER_SECONDS, () => snapshot.destroy());
  });
}

/** Call this before a screen is hidden. If it was animated in, a snapshot of it shrinks and fades in its place. */
export function animateOut(root: UIObject | null) {
  const background = root && backgrounds.get(root);
  if (!background?.isValid || !root) return;
  const { to, seconds } = EXIT;
  // Enlarge the background, so that it still covers the whole screen while the snapshot shrinks.
  const { scaleX } = background;
  background.setScale(scaleX / to);
  runSafely("the closing animation of a screen failed", () => {
    const snapshot = UIRoot.instance.stage.snapshot(root.node, 1 / to);
    if (!snapshot) return;
    tween(snapshot)
      .to(seconds, { scale: to, opacity: 0 }, "quadOut")
      .call(() => snapshot.destroy())
      .start();
  });
  background.setScale(scaleX);
}
