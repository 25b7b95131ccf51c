import type { Touch } from "#engine";
import { KitEvent, UIObject } from "#uikit";

/** Returns the names from the root to the object that handles the click; undefined if there is none. */
export function pathOfClick({ target }: Touch) {
  const names: string[] = [];
  let object = target?.owner instanceof UIObject ? target.owner : null;
  for (; object; object = object.parent)
    if (names.length > 0 || object.eventCallbackTable?.[KitEvent.Click]) names.unshift(object.name);
  return names.join("/");
}
