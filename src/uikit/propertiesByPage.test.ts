/*
 * Checks that gears set an object's properties when a controller changes its page, and that
 * changes made by others in between survive. Each test builds an owner with a controller and an
 * object with gears, selects pages, and reads the object's properties. Animations advance only
 * through the `Clock` ticks that a test makes itself.
 */
import { expect, test } from "vitest";
import { Clock } from "#engine";
import { type GearData, UIComponent, UIText } from "./index";
import { Gear } from "./propertiesByPage";
import { UIController } from "./UIController";

test("if the page changes again during an animated move, the object returns from its current position", () => {
  const owner = new UIComponent();
  const object = owner.addChild(new UIComponent());
  const state = new UIController(owner, { name: "state", pages: ["here", "there"] });
  object.setPosition(10, 20);
  const tween = { duration: 1, ease: "linear" };
  object.gears = [
    new Gear({ kind: "xy", controller: "state", values: { there: [310, 20] }, base: [10, 20], tween }),
  ];
  const after = (seconds: number) => {
    // Subtracting 0.1 repeatedly leaves a tiny rounding remainder, which must not cause one more
    // tick.
    for (let left = seconds; left > 0.001; left -= 0.1) Clock.tick(0.1);
    return Math.round(object.x);
  };
  state.selectedPage = "there";
  // 0.4 of the way from 10 to 310 is 10 + 300 * 0.4 = 130.
  expect(after(0.4)).toBe(130);
  // Stands for a move by something other than the gear. These 5 units must still be there at the
  // end.
  object.x += 5;
  state.selectedPage = "here";
  // The way back starts at the gear's own last value, 130. Halfway to 10 that is 70, and with the
  // 5 extra units 75; at the end it is 10 + 5 = 15.
  expect(after(0.5)).toBe(75);
  expect(after(0.5)).toBe(15);
});

test.each<
  [GearData["kind"], there: unknown, base: unknown, (label: UIText) => unknown, seen: unknown, after: unknown]
>([
  ["size", [40, 30], [20, 10], ({ width, height }) => [width, height], [45, 30], [25, 10]],
  ["scale", [2, 3], [1, 1], ({ scaleX, scaleY }) => [scaleX, scaleY], [2, 3], [1, 1]],
  [
    "look",
    { alpha: 0.5, grayed: true, touchable: true },
    { rotation: 30, touchable: false },
    ({ alpha, rotation, grayed, touchable }) => [alpha, rotation, grayed, touchable],
    [0.5, 0, true, true],
    [1, 30, false, false],
  ],
  ["text", "there", "here", ({ text }) => text, "there", "here"],
  ["color", "#ff0000", "#000000", ({ color }) => color, "#ff0000", "#000000"],
])("a controller's page sets the %s, and the next page resets it", (kind, there, base, read, seen, after) => {
  const owner = new UIComponent();
  const label = owner.addChild(new UIText());
  const state = new UIController(owner, { name: "state", pages: ["here", "there"] });
  label.setup({
    type: "text",
    name: "label",
    xy: [0, 0],
    size: [20, 10],
    text: { size: 20, color: "#000000", autoSize: "none" },
    gears: [{ kind, controller: "state", values: { there }, base } as GearData],
  });
  // Like a layout that makes the object wider before the page changes. It must stay 5 units wider than each page's own
  // size.
  label.width += 5;
  state.selectedPage = "there";
  expect(read(label)).toEqual(seen);
  state.selectedPage = "here";
  expect(read(label)).toEqual(after);
});

test("an object that depends on two controllers is visible only if both allow it", () => {
  const owner = new UIComponent();
  const object = owner.addChild(new UIComponent());
  const level = new UIController(owner, { name: "level", pages: ["no", "yes"] });
  const time = new UIController(owner, { name: "time", pages: ["no", "yes"] });
  object.gears = [
    new Gear({ kind: "visible", controller: "level", pages: ["yes"] }),
    new Gear({ kind: "visible", controller: "time", pages: ["no"] }),
  ];
  const seen = [];
  // The four pairs cover all combinations. Only "yes" for the level together with "no" for the
  // time fulfils both gears.
  for (const [high, running] of [
    ["yes", "yes"],
    ["yes", "no"],
    ["no", "no"],
    ["no", "yes"],
  ] as const) {
    level.selectedPage = high;
    time.selectedPage = running;
    seen.push(object.internalVisible);
  }
  expect(seen).toEqual([false, true, false, false]);
});

test("a page without a value of its own gets the normal one, even if another page is named after its number", () => {
  const owner = new UIComponent();
  const label = owner.addChild(new UIText());
  const level = new UIController(owner, { name: "level", pages: ["1", "2"] });
  label.gears = [
    new Gear({ kind: "text", controller: "level", values: { 1: "first" }, base: "normal" }),
    new Gear({ kind: "visible", controller: "level", pages: ["1"] }),
  ];
  // The page "2" has the index 1, and `values` has a key "1". A lookup by index instead of name
  // would wrongly give "first".
  level.selectedPage = "2";
  expect([label.text, label.internalVisible]).toEqual(["normal", false]);
});
