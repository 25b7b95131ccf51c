import type { Touch } from "#engine";
import { KitEvent, UIObject } from "#uikit";

/**
 * Returns the names of the UI objects from the root to the one that handles a click, separated by "/"; empty if no
 * object handles it.
 */
export function pathOfClick({ target }: Touch) {
  const names: string[] = [];
  let object = target?.owner instanceof UIObject ? target.owner : null;
  for (; object; object = object.parent)
    if (names.length > 0 || object.eventCallbackTable?.[KitEvent.Click]) names.unshift(object.name);
  return names.join("/");
}
