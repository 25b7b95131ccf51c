import type { Touch } from "#engine";
import { KitEvent, UIObject } from "#uikit";

/** The names from the top of the screen down to what listens to a click, or nothing when nobody does. */
export function pathOfClick({ target }: Touch) {
  const names: string[] = [];
  let object = target?.owner instanceof UIObject ? target.owner : null;
  for (; object; object = object.parent)
    if (names.length > 0 || object.eventCallbackTable?.[KitEvent.Click]) names.unshift(object.name);
  return names.join("/");
}
