import type { View } from "#core";
import { KitEvent, type UIObject } from "#uikit";

/** Seconds until a held button begins to repeat, and between its steps. */
const DELAY = 0.1;
const INTERVAL = 0.05;

/** A tap takes one step, a finger that stays takes many. The timer is the view's, and ends with it. */
export function repeatWhileHeld(view: View, button: UIObject, step: () => void) {
  let hasRepeated = false;
  const repeat = () => {
    hasRepeated = true;
    step();
  };
  button.addEventListener(KitEvent.TouchBegin, () => (hasRepeated = false));
  button.addLongPressListener(
    () => view.schedule(repeat, INTERVAL),
    DELAY,
    () => view.unschedule(repeat),
  );
  button.addClickListener(() => hasRepeated || step());
}
