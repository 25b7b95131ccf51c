/*
 * Translates references to controller pages into gears and start pages. Names are checked against
 * the given controllers, so a misspelt one fails while the XML is read. readWhens works in two
 * steps: it parses the when elements at once and returns a function that builds the gears later,
 * when the element's rectangle is known from the layout.
 */
import type { ComponentData, ControllerData, GearData } from "../../../src/uikit/packageFormat";
import { didYouMean } from "../Mistake";
import type { Element } from "../xml";
import type { Rect } from "./Box";
import { readColor } from "./text";

/**
 * The gears that hold a value for each page, unlike visible, which just lists pages.
 */
type ValueGear = Extract<GearData, { values: unknown }>;

/** Parses an attribute such as `state:open,locked`. */
export function readPages(element: Element, attribute: string, controllers: ControllerData[]) {
  const text = element.text(attribute);
  if (text === undefined) return [];
  // White space separates controllers and commas separate pages: "state:open,locked size:big"
  // gives two entries.
  return text.split(/\s+/).map((part) => {
    const [name, pages = ""] = part.split(":");
    const controller = controllers.find((one) => one.name === name);
    if (!controller)
      element.fail(
        `there is no controller "${name}"${didYouMean(
          name,
          controllers.map((one) => one.name),
        )}; write ${attribute}="controller:page,page"`,
      );
    return {
      controller: controller.name,
      pages: pages.split(",").map((page) => pageOf(element, controller, page)),
    };
  });
}

/** Of a used component's controllers. */
export function readStartPages(element: Element, { controllers = [] }: ComponentData) {
  // A controller starts on one page, so any after the first are ignored. "state:open" gives {
  // state: "open" }.
  const all = readPages(element, "pages", controllers).map(({ controller, pages }) => [controller, pages[0]]);
  return all.length > 0 ? Object.fromEntries(all) : undefined;
}

function pageOf(element: Element, controller: ControllerData, page: string) {
  // Names come before indexes. With the pages open and locked, "1" means locked, but a page that
  // is called "1" would win.
  if (controller.pages.includes(page)) return page;
  if (controller.pages[Number(page)] !== undefined) return controller.pages[Number(page)];
  return element.fail(
    `the controller "${controller.name}" has no page "${page}", only ${controller.pages.join(", ")}`,
  );
}

function lookOf(element: Element) {
  const look = {
    alpha: element.number("alpha"),
    rotation: element.number("rotation"),
    grayed: element.flag("grayed"),
    touchable: element.flag("touchable"),
  };
  // Keys without a value must go, or spreading this look over ownLook would overwrite its settings
  // with undefined.
  return Object.fromEntries(Object.entries(look).filter(([, value]) => value !== undefined));
}

/** How an element changes on certain pages, for example: <when state="locked" text="未开启" color="bad"/> */
export function readWhens(
  element: Element,
  controllers: ControllerData[],
  text: (element: Element, attribute: string) => string | undefined,
  picture: (element: Element, attribute: string) => string | undefined,
) {
  // If no `<when>` sets `touchable`, it is left to the client's code.
  const setsTouchable = element.children.some(
    ({ name, attributes }) => name === "when" && attributes.touchable,
  );
  const ownLook = {
    ...lookOf(element),
    touchable: setsTouchable ? (element.flag("touchable") ?? true) : undefined,
  };
  const whens = element.children
    .filter((child) => child.name === "when")
    .map((when) => {
      // The controller's name is itself the attribute. If several are present, the first in the
      // component's order counts.
      const controller =
        controllers.find(({ name }) => when.attributes[name] !== undefined) ??
        when.fail(`<when> names a controller and its page, such as <when state="open" …/>`);
      const pages = when
        .required(controller.name)
        .split(",")
        .map((page) => pageOf(when, controller, page));
      const look = lookOf(when);
      // The look is merged with the element's own, so that each page holds a complete one: alpha
      // 0.5 on the element and grayed on the page give both.
      const values = {
        shift: when.numbers("shift", 2),
        size: when.numbers("size", 2),
        scale: when.numbers("scale", 2),
        look: Object.keys(look).length > 0 ? { ...ownLook, ...look } : undefined,
        color: readColor(when, "color"),
        text: text(when, "text"),
        icon: picture(when, "src"),
        fontSize: when.number("letters"),
      };
      // In milliseconds, while the tween gets seconds: lasts="300" becomes 0.3.
      const duration = when.number("lasts");
      when.finish();
      return {
        controller: controller.name,
        pages,
        values,
        tween: duration === undefined ? undefined : { duration: duration / 1000, ease: "quadOut" },
      };
    });

  /** `rect` and `base` are the object's position and appearance on all other pages. */
  return (rect: Rect, base: { text?: string; color?: string; fontSize?: number; icon?: string }) => {
    const gears: ValueGear[] = [];
    const gearFor = (
      controller: string,
      kind: ValueGear["kind"],
      start: unknown,
      tween: GearData["tween"],
    ) => {
      // One gear for each controller and kind, shared by the when elements that need it. The first
      // of them decides its base and tween.
      let gear = gears.find((one) => one.controller === controller && one.kind === kind);
      if (!gear) gears.push((gear = { controller, kind, values: {}, base: start, tween }));
      return gear.values;
    };
    for (const { controller, pages, values, tween } of whens) {
      const set = (kind: ValueGear["kind"], value: unknown, start: unknown) => {
        // Checked before gearFor, so that no gear is created for something that doesn't change.
        if (value === undefined) return;
        const pagesOfGear = gearFor(controller, kind, start, tween);
        for (const page of pages) pagesOfGear[page] = value;
      };
      const place = [rect.x, rect.y];
      // shift is relative to the position from the layout: at 100, 50 a shift of 10, 0 gives 110,
      // 50. size, in contrast, is absolute.
      set("xy", values.shift && [place[0] + values.shift[0], place[1] + values.shift[1]], place);
      set("size", values.size, [rect.width, rect.height]);
      set("scale", values.scale, element.numbers("scale", 2) ?? [1, 1]);
      set("look", values.look, ownLook);
      set("color", values.color, base.color ?? "#FFFFFF");
      set("text", values.text, base.text ?? "");
      set("icon", values.icon, base.icon ?? "");
      set("fontSize", values.fontSize, base.fontSize);
    }
    return gears;
  };
}
