import type { Touch } from "#engine";
import { KitEvent, UIObject } from "#uikit";

/** Names from the root to the UI object that handles the click, separated by "/"; empty if none does. */
export function pathOfClick({ target }: Touch) {
  const names: string[] = [];
  let object = target?.owner instanceof UIObject ? target.owner : null;
  for (; object; object = object.parent)
    if (names.length > 0 || object.eventCallbackTable?.[KitEvent.Click]) names.unshift(object.name);
  return names.join("/");
}
