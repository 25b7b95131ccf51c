/*
 * Tests how ready-made components are handed out and how the items of a list make their entrance.
 * The screens and a package with a row and a list of rows are set up once, and `advance` moves the
 * time on. The pools keep their tables in static fields, so the first two tests fill a table for
 * themselves and empty it at the end.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { UIComponent, type UIList, type UIText } from "#uikit";
import { ListEntranceAnimation } from "../FMVC/ListEntranceAnimation";
import { addPackage, advance, component, startScreens, text } from "../FMVC/testScreens";
import { UiKitNodePool } from "../Manager/UiKitNodePool";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { UiKitPoolExtension } from "./UiKitPoolExtension";

beforeAll(() => {
  startScreens();
  addPackage("Parts", {
    Row: component("0001", [text("title", { text: { size: 20, color: "#000000", text: "designed" } })], {
      size: [200, 100],
      controllers: [{ name: "state", pages: ["new", "used"] }],
    }),
    Rows: component("0002", [
      {
        type: "list",
        name: "list",
        xy: [0, 0],
        size: [200, 500],
        list: { item: "Row", layout: "column", scroll: { direction: "vertical" } },
      },
    ]),
  });
});
const make = (name: string) => UiKitUtil.createObjectFromURL<UIComponent>("Parts", name)!;

test("a reused component from the pool looks as it was designed", () => {
  const url = make("Row").resourceURL;
  const holder = new UIComponent();
  UiKitNodePool.saveNodeTabel = { [url]: { max: 1 } };
  UiKitNodePool.init(holder);
  const [first, second] = [make("Row"), make("Row")];
  const binder = { clearByPool: vi.fn(), __onExit: vi.fn() };
  for (const row of [first, second]) row.bindObj = binder;
  const title = first.getChild<UIText>("title")!;
  title.text = "changed";
  title.visible = false;
  first.getController("state")!.selectedPage = "used";
  UiKitNodePool.put(url, first);
  UiKitNodePool.put(url, second);
  // With `max` 1 there is no room for the second row: it is destroyed, and the binder that both
  // rows share gets a single `__onExit`.
  expect([binder.__onExit.mock.calls.length, second.isValid]).toEqual([1, false]);
  expect(make("Row")).toBe(first);
  expect([title.text, title.visible, first.IsInPool, title.IsInPool]).toEqual([
    "designed",
    true,
    false,
    false,
  ]);
  expect([first.getController("state")!.selectedIndex, first.bindObj]).toEqual([0, undefined]);
  UiKitNodePool.saveNodeTabel = {};
});

test("components built in advance are used and replaced, but not while a screen opens", () => {
  const spares = { id: "ui://Parts/Row", num: 2, pool: [] as UIComponent[] };
  // `startExtension` takes effect only once, so the table must be in place before it.
  UiKitPoolExtension.poolExtension = { Row: spares };
  UiKitPoolExtension.startExtension();
  UiKitPoolExtension.delayUpdate();
  // 0.9 seconds fall short of the pause of 1; the next 0.3 end it and leave frames for both
  // copies.
  advance(0.9);
  expect(spares.pool).toHaveLength(0);
  advance(0.3);
  // `take` pops from the end of the pool, so the last copy is the next one handed out.
  const [, ready] = spares.pool;
  ready!.getChild("title")!.text = "ready";
  expect(make("Row").getChild("title")!.text).toBe("ready");
  expect(spares.pool).toHaveLength(1);
  advance(0.1);
  expect(spares.pool).toHaveLength(2);
  // Rows are still requested through `take`; without an entry it returns undefined, and new ones
  // are built.
  UiKitPoolExtension.poolExtension = {};
});

test("the items of a list appear one after the other", () => {
  const list = make("Rows").getChild<UIList>("list")!;
  const entrance = new ListEntranceAnimation();
  entrance.isOn = true;
  entrance.add(list, { notVirtual: true });
  list.isAsyncInit = false;
  list.setNumItems(3);
  const shown = () => list.children.map((item) => item.internalVisible);
  advance(0.2);
  // If the list is filled again while its items wait for their animation, each of them is still animated once.
  list.setNumItems(3);
  // 0.7 seconds after the first filling and 0.5 after the second, no item is visible yet.
  advance(0.5);
  expect(shown()).toEqual([false, false, false]);
  advance(0.07);
  expect(shown()).toEqual([true, false, false]);
  advance(0.6);
  expect(shown()).toEqual([true, true, true]);
  expect(list.getChildAt(2)!.alpha).toBe(1);
  advance(0.2);
  // The entrance is over, so added items appear without a wait.
  list.setNumItems(5);
  expect(list.getChildAt(4)!.internalVisible).toBe(true);
});
