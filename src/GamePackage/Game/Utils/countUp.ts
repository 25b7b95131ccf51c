/*
 * Animates a number in a text object from one amount to another. The tween counts steps, and each
 * step is turned into a BigInt amount, so large numbers stay exact.
 */
import { tweenValue } from "#engine";
import type { UIObject } from "#uikit";
import { BigNum, type BigNumLike, BigNumUtil } from "./BigNumUtil";

/** Seconds. */
const COUNTING = 0.4;
const STEPS = 1000;

const counting = new WeakMap<UIObject, () => void>();

/** Up or down. A new call for the same text replaces the running one. */
export function countUp(
  text: UIObject,
  from: BigNumLike,
  to: BigNumLike,
  format: (amount: BigNum) => string = BigNumUtil.bigToStr,
) {
  const [start, end] = [BigNumUtil.strToBig(from).whole, BigNumUtil.strToBig(to).whole];
  const onStep = (step: number) => {
    // Multiplied before dividing, as BigInt division drops fractions. Step 1000 gives exactly the
    // end.
    const amount = start + ((end - start) * BigInt(Math.round(step))) / BigInt(STEPS);
    if (text.isValid) text.text = format(new BigNum(amount));
  };
  // Must stop first, or two tweens would write to the same text.
  counting.get(text)?.();
  onStep(0);
  if (start !== end) counting.set(text, tweenValue(0, STEPS, COUNTING, { onStep, ease: "quadOut" }));
}
