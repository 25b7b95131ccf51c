/*
 * Reads what a component's root element says about the component as a whole: its role with the
 * settings for that role, its scrolling and its controllers. ComponentCompiler reads the
 * controllers in its constructor, before an element can refer to one, and spreads the other
 * attributes into its data.
 */
import type { ComponentData, ControllerData } from "../../../src/uikit/packageFormat";
import type { Element } from "../xml";

export function readComponentAttributes(element: Element): Partial<ComponentData> {
  const role = element.choice("role", ["button", "label", "standIn", "veil", "progress", "slider", "combo"]);
  const direction = element.choice("scroll", ["vertical", "horizontal", "both"]);
  // scroll takes precedence: with a direction, overflow becomes "scroll" and the attribute of that
  // name isn't read.
  const attributes: Partial<ComponentData> = {
    role,
    opaque: element.flag("opaque"),
    overflow: direction ? "scroll" : element.choice("overflow", ["visible", "hidden"]),
    scroll: direction && { direction, bounce: element.flag("bounce") },
    pivot: element.numbers("pivot", 2) as ComponentData["pivot"],
  };
  // Only an explicit false is refused; without the attribute, opaque is undefined and passes.
  if (role === "button" && attributes.opaque === false)
    element.fail(
      'a button with opaque="false" only reacts to taps on children that are touchable themselves',
    );
  if (role === "button")
    attributes.button = {
      mode: element.choice("mode", ["plain", "check", "radio"]),
      sound: element.text("sound"),
      down: element.choice("down", ["scale", "none"]),
    };
  if (role === "progress" || role === "slider")
    attributes.progress = {
      title: element.choice("title", ["percent", "value", "valueMax", "max", "none"]),
      reverse: element.flag("reverse"),
    };
  if (role === "combo")
    attributes.combo = {
      dropdown: element.required("dropdown"),
      visibleItems: element.number("visibleItems"),
    };
  return attributes;
}

export function readControllers({ children }: Element): ControllerData[] {
  return children
    .filter(({ name }) => name === "controller")
    .map((element) => {
      // trim keeps a leading or trailing space from producing a page with an empty name.
      const pages = element.required("pages").trim().split(/\s+/);
      const selected = element.choice("selected", pages);
      const name = element.required("name");
      element.finish();
      // Stored as an index: pages="closed open" selected="open" gives 1.
      return { name, pages, selected: selected === undefined ? undefined : pages.indexOf(selected) };
    });
}
