/*
 * Takes one combo box through its whole use: opening, choosing, replacing the entries, refusing a
 * choice and closing in several ways. The package holds a row, a dropdown with a list and a child
 * named more, and the box itself. The steps build on each other, so the selected value and the
 * open state carry over from one to the next.
 */
import { expect, test, vi } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ChildData,
  createObject,
  KitEvent,
  type UIComboBox,
  type UIList,
  type UIObject,
  UIPackage,
  UIRoot,
} from "./index";

test("a combo box opens its list, reports the chosen entry, and closes after a tap on it or elsewhere", () => {
  const title: ChildData = { type: "text", name: "title", xy: [0, 0], size: [100, 30] };
  const more: ChildData = { type: "text", name: "more", xy: [0, 0], size: [100, 30] };
  const list = { item: "Combo/Row", layout: "column", scroll: { direction: "vertical" } } as const;
  UIPackage.add(
    {
      id: "combobox",
      name: "Combo",
      pages: [],
      items: {
        Row: { type: "component", id: "0001", role: "button", size: [100, 40], children: [title] },
        Drop: {
          type: "component",
          id: "0002",
          size: [100, 200],
          children: [{ type: "list", name: "list", xy: [0, 0], size: [100, 200], list }, more],
        },
        Box: {
          type: "component",
          id: "0003",
          role: "combo",
          size: [100, 40],
          combo: { dropdown: "Combo/Drop", visibleItems: 2 },
          children: [title],
        },
      },
    },
    [],
  );
  const stage = new Stage();
  UIRoot.start(stage);
  /** The second tap must have no effect. */
  const tap = (object: UIObject) => {
    const { x, y } = object.localToGlobal(50, 20);
    for (const _tap of [1, 2]) {
      stage.touches.begin(1, x, stage.height - y);
      stage.touches.end(1, x, stage.height - y);
    }
    // Half a second of frames lets animations of opening and closing finish.
    for (let time = 0; time < 0.5; time += 1 / 30) Clock.tick(1 / 30);
  };
  const box = UIRoot.instance.addChild(createObject("Combo", "Box") as UIComboBox);
  const chosen = vi.fn();
  box.on(KitEvent.StatusChanged, chosen);
  const isDown = () => !!box.dropdown?.parent;

  box.setItems(["one", "two", "three"], [1, 2, 3]);
  tap(box);
  const entries = box.dropdown!.getChild<UIList>("list")!;
  const fadesOut = () => box.dropdown!.getChild("more")!.visible;
  // Three entries with two visible rows: there is more to scroll to.
  expect(fadesOut()).toBe(true);
  // Scrolls by one row of 40, which brings the third entry into view for the tap.
  entries.scrollPane!.posY = 40;
  tap(entries.getChildAt(2)!);
  expect([box.value, box.text, chosen.mock.calls.length, isDown()]).toEqual([3, "three", 1, false]);
  box.setItems(["drei", "zwei"], [3, 2]);
  // The value 3 stays selected although its position and text changed, and no event is sent.
  expect([box.text, chosen.mock.calls.length]).toEqual(["drei", 1]);

  tap(box);
  expect(fadesOut()).toBe(false);
  box.accepts = () => false;
  tap(entries.getChildAt(1)!);
  // A refused entry changes nothing and leaves the list open.
  expect([box.value, isDown()]).toEqual([3, true]);
  tap(box);
  expect(isDown()).toBe(false);
  tap(box);
  // The beginning of a touch elsewhere is enough to close the list.
  stage.touches.begin(1, 600, 100);
  expect(isDown()).toBe(false);
  tap(box);
  // The box moves while the stage changes its size, and the open list has to follow to its lower
  // edge.
  UIRoot.instance.on(KitEvent.SizeChanged, () => box.setPosition(0, UIRoot.instance.height - 300));
  stage.fit(720, 1560);
  expect(box.dropdown!.y).toBe(box.y + box.height);
  box.visible = false;
  expect(isDown()).toBe(false);
});
