import { HoldToRepeat } from "#game";
import type { UIObject } from "#uikit";

/** Seconds until a held button begins to repeat. */
const DELAY = 0.1;

/** Plus and minus: a tap takes one step, a finger that stays takes many. */
export function stepWith(
  { btn_add, btn_sub }: Record<"btn_add" | "btn_sub", UIObject>,
  take: (by: number) => void,
) {
  const step = (by: number) => () => {
    take(by);
    return true;
  };
  new HoldToRepeat(btn_add, { step: step(1), delay: DELAY });
  new HoldToRepeat(btn_sub, { step: step(-1), delay: DELAY });
}
