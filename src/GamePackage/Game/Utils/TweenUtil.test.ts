/*
 * Drives tweens by ticking the engine's clock by hand, so that positions and colours can be
 * compared at exact moments. Linear easing makes the expected values plain fractions of the way.
 */
import { expect, test, vi } from "vitest";
import { Clock } from "#engine";
import { UIGraph, UIObject } from "#uikit";
import { EaseType } from "../Types/EaseType";
import { TweenUtil } from "./TweenUtil";

/** In two steps, because a frame never counts for more than a quarter of a second. */
function passHalfASecond() {
  // Two ticks of 0.25 make half of the one-second tweens used here.
  for (let frame = 0; frame < 2; frame++) Clock.tick(0.25);
}

test("a tween whose target is destroyed stops changing it, and still calls `onComplete`", () => {
  const onComplete = vi.fn();
  const [moved, gone] = [new UIObject(), new UIObject()];
  const options = { x: 100, y: 50, time: 1, ease: EaseType.Linear, onComplete };
  TweenUtil.to(moved, options);
  // The given start overrides the object's own position: halfway from 60 to 100 is 80, while y
  // goes from 50 to 50.
  TweenUtil.moveTo(gone, { ...options, from: { x: 60, y: 50 } });
  passHalfASecond();
  expect([moved.getPosition(), gone.getPosition()]).toEqual([
    { x: 50, y: 25 },
    { x: 80, y: 50 },
  ]);
  gone.dispose();
  passHalfASecond();
  expect([moved.x, gone.x]).toEqual([100, 80]);
  // Both tweens report their end, although the destroyed object stayed at 80.
  expect(onComplete).toHaveBeenCalledTimes(2);
});

test("a plain shape fades only its fill, other objects fade as a whole; a stopped tween stays where it is", () => {
  const [shape, label] = [new UIGraph(), new UIObject()];
  shape.color = "#102030";
  const options = { from: 1, to: 0, time: 1, ease: EaseType.Linear };
  TweenUtil.alphaTo(shape, options);
  const fading = TweenUtil.alphaTo(label, options);
  passHalfASecond();
  TweenUtil.clearTween(fading);
  passHalfASecond();
  // The shape ran to its end, so its colour has alpha 00 while its own alpha is still 1. The
  // label's tween was stopped halfway, at 0.5.
  expect([shape.color, shape.alpha, label.alpha]).toEqual(["#10203000", 1, 0.5]);
});
