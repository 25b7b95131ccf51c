/*
 * Runs lists through filling, virtual scrolling, placing and selection, using real rows from a
 * small package. `listOf` puts a list with a given design on a fresh root, and `frame` advances
 * the clock, because rows are normally built over several frames. Tests that set `isAsyncInit` to
 * false look at the rows straight after setting the count.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Clock, Stage } from "#engine";
import { type ChildData, KitEvent, type ListData, type UIButton, UIList, UIPackage, UIRoot } from "./index";
import { UIController } from "./UIController";

// The sizes are the basis of the expected numbers below: a Row is 200 x 100, a Note only 50 high.
// Only Row has the button role, which the tests of selection rely on.
beforeAll(() => {
  const title: ChildData = { type: "text", name: "title", xy: [0, 0], size: [100, 30] };
  UIPackage.add(
    {
      id: "listtest",
      name: "ListTest",
      pages: [],
      items: {
        Row: { type: "component", id: "0001", size: [200, 100], role: "button", children: [title] },
        Note: { type: "component", id: "0002", size: [200, 50], children: [title] },
      },
    },
    [],
  );
});
beforeEach(() => {
  UIRoot.start(new Stage());
});

/**
 * `design` is spread last, so it can replace the defaults; passing `scroll: undefined` gives a
 * list without scrolling.
 */
function listOf(design: Partial<ListData>, size: [width: number, height: number] = [200, 800]) {
  const list = new UIList();
  UIRoot.instance.addChild(list);
  const scroll = { direction: "vertical" } as const;
  list.setup({
    type: "list",
    name: "list",
    xy: [0, 0],
    size,
    list: { item: "ListTest/Row", layout: "column", scroll, ...design },
  });
  return list;
}
const frame = () => Clock.tick(1 / 30);

// The notes move from row 1 to rows 0 and 2 and then vanish, so objects have to be exchanged in
// both directions while the count stays 3.
test.each([true, false])(
  "if the provider chooses another design for an item, its object is replaced at the same place (virtual: %s)",
  (virtual) => {
    const list = listOf({ virtual });
    const note = UIPackage.getItemByURL("ui://ListTest/Note")?.url;
    for (const notes of [[1], [0, 2], []]) {
      list.setItemProvider((index) => `ui://ListTest/${notes.includes(index) ? "Note" : "Row"}`);
      list.setNumItems(3);
      for (let i = 0; i < 4; i++) frame();
      // Rows of the other design yield an empty array, which `flatMap` drops; what remains are the
      // indices of the notes.
      const shown = list.getRows().flatMap(({ resourceURL }, index) => (resourceURL === note ? index : []));
      expect(shown).toEqual(notes);
    }
  },
);

// The selection is set before there is a count, and the resizing before there are rows; both have
// to take effect in the end. Seven rows with six gaps make 760, and as an eighth row would begin
// at 770, building stops at 7.
test("a long list builds a few items per frame, and then runs the calls that had to wait", () => {
  const list = listOf({ virtual: true, gap: [0, 10] });
  const done = vi.fn();
  list.asyncInitComplete = done;
  list.setSelectedIndex(5);
  list.setNumItems(200);
  list.resizeToFit(7);
  const counts = Array.from({ length: 4 }, () => {
    frame();
    return list.numChildren;
  });
  expect(counts).toEqual([3, 6, 7, 7]);
  expect([list.selectedIndex, list.height, done.mock.calls.length]).toEqual([5, 7 * 100 + 6 * 10, 1]);
  expect((list.getItem(5) as UIButton).selected).toBe(true);
});

// The first frame builds rows 0 to 2. The new count removes them at once, and rendering begins
// again at 0, which is why these indices appear twice in `seen`.
test("setting a new count while a list is being filled starts again", () => {
  const list = listOf({ virtual: true });
  const seen: number[] = [];
  list.setItemRenderer((index) => seen.push(index));
  list.setNumItems(200);
  frame();
  list.setNumItems(4);
  expect(list.numChildren).toBe(0);
  for (let count = 0; count < 3; count++) frame();
  expect([list.numChildren, seen]).toEqual([4, [0, 1, 2, 0, 1, 2, 3]]);
});

test("a list is also filled completely if its count is set again in the frame in which filling begins", () => {
  // This callback is registered before the list exists. It can name `stop` and `list` ahead of
  // their declarations because it first runs in a later frame, and it unregisters itself so that
  // the count is changed only once.
  const stop = Clock.onFrame(() => {
    stop();
    list.numItems = 4;
  });
  const list = listOf({});
  list.numItems = 1;
  for (let count = 0; count < 6; count++) frame();
  expect(list.numChildren).toBe(4);
});

test.each(["row", "pagination"] as const)(
  "a horizontal list with the layout %s is filled at once",
  (layout) => {
    const list = listOf({ virtual: true, layout, scroll: { direction: "horizontal" } }, [500, 100]);
    list.setNumItems(200);
    expect(list.isAsyncInitComplete).toBe(true);
    expect(list.getItem(1)!.x).toBe(200);
    // The index is one past the last row, 199; the list has to go to its end instead of failing.
    list.scrollToView(200);
    expect(list.getItem(199)).not.toBeNull();
  },
);

// Only the first count waits for the next frame. Once the list has 7 items, setting 2 takes effect
// immediately.
test("if the first count is set several times in a frame, only the last one is used, in the next frame", () => {
  const list = listOf({});
  list.isAsyncInit = false;
  list.isNextFrameByNumItems = true;
  list.setNumItems(3);
  list.setNumItems(7);
  expect(list.numItems).toBe(0);
  frame();
  expect(list.numItems).toBe(7);
  list.setNumItems(2);
  expect(list.numItems).toBe(2);
  // With no rows to fit, the second argument alone decides the height.
  list.resizeToFit(0, 40);
  expect(list.height).toBe(40);
});

// Rows are 150, 200 or 250 high instead of the designed 100, so heights become known only as rows
// are rendered. At the end, rows 97 to 99 take 200 + 250 + 150, which puts the top of row 97 at
// 200. Scrolling up by 300 must bring it to exactly 500, although rows above it are measured for
// the first time.
test("a list scrolled to its end stays there while its items become higher, and doesn't jump when scrolled up", () => {
  const list = listOf({ virtual: true });
  list.setItemRenderer((index, item) => (item.height = 150 + (index % 3) * 50));
  list.setNumItems(100);
  list.scrollToView(99);
  for (let count = 0; count < 20; count++) frame();
  const pane = list.scrollPane!;
  const topOf = (index: number) => list.getItem(index)!.y - pane.posY;
  expect(topOf(99) + list.getItem(99)!.height).toBe(800);
  const before = topOf(97);
  pane.posY -= 300;
  expect(topOf(97)).toBe(before + 300);
});

test("if an item of a plain list grows or is hidden, the following ones move", () => {
  const list = listOf({ foldInvisible: true });
  list.isAsyncInit = false;
  list.setNumItems(4);
  list.getChildAt(0)!.height = 150;
  list.getChildAt(1)!.visible = false;
  frame();
  // The hidden row keeps its old y of 100 but takes no room: the third one follows directly on the
  // first, at 150. The content is 150 + 100 + 100 high.
  expect(list.children.map(({ y }) => y)).toEqual([0, 100, 150, 250]);
  expect(list.scrollPane!.contentHeight).toBe(350);
});

// Fitting is requested before there is a row and stays in force, so the height follows each new
// row: here one of 100 per frame.
test("a plain list that adapts to its items grows while it is being filled", () => {
  const list = listOf({ scroll: undefined });
  list.setNumItems(4);
  list.resizeToFit();
  const heights = Array.from({ length: 5 }, () => {
    frame();
    return list.height;
  });
  expect(heights).toEqual([100, 200, 300, 400, 400]);
});

// Room is reserved for all three rows from the start: (1000 - 600) / 2 = 200. Centring only the
// existing rows would put the first at 400 and shift it later.
test("the existing items of a centred list don't move while it is being filled", () => {
  const list = listOf({ layout: "row", align: "center" }, [1000, 100]);
  list.setNumItems(3);
  const places = Array.from({ length: 3 }, () => {
    frame();
    return list.children.map(({ x }) => x);
  });
  expect(places).toEqual([[200], [200, 400], [200, 400, 600]]);
});

// The link works both ways: index 2 selects page "c", and choosing page "b" selects row 1 together
// with its button.
test("the selected item of a list and the page of its controller stay the same", () => {
  const root = UIRoot.instance;
  const tabs = new UIController(root, { name: "tabs", pages: ["a", "b", "c"] });
  root.controllers.push(tabs);
  const list = listOf({ controller: "tabs" });
  list.isAsyncInit = false;
  list.setNumItems(3);
  list.selectedIndex = 2;
  expect(tabs.selectedPage).toBe("c");
  tabs.selectedPage = "b";
  expect([list.selectedIndex, (list.getItem(1) as UIButton).selected]).toEqual([1, true]);
});

test.each([[false], [true]])(
  "a row whose rendering fails logs one error, and the other rows are shown; virtual: %s",
  (virtual) => {
    const logged = vi.spyOn(console, "error").mockImplementation(() => {});
    const list = listOf({ virtual });
    const seen: string[] = [];
    // The failing entry must not be tried again in the later frames, or more than one error would
    // be logged. The second `fill` shows that the list still works afterwards.
    list.fill(["a", "broken", "c"], (_row, entry) => {
      if (entry === "broken") throw new Error(entry);
      seen.push(entry);
    });
    for (let i = 0; i < 6; i++) frame();
    list.fill(["d"], (_row, entry) => seen.push(entry));
    expect([seen, logged.mock.calls.length]).toEqual([["a", "c", "d"], 1]);
    logged.mockRestore();
  },
);

// The tap handler is registered before row 29 is built. Setting the same count again during
// filling doesn't start over, but builds the remaining rows at once.
test("a list that is being filled already has the full count, and rows built later can be clicked too", () => {
  const list = listOf({});
  const tapped = vi.fn();
  list.setNumItems(30);
  list.regUnscrollItemClick(tapped);
  frame();
  list.setNumItems(list.getNumItems());
  expect(list.numChildren).toBe(30);
  list.getItem(29)!.emit(KitEvent.Click);
  expect(tapped).toHaveBeenCalledWith(29, list.getItem(29));
  list.setData(undefined);
  expect(list.getNumItems()).toBe(0);
});

// Rows turn out 300 high, so a position computed from the designed 100 would be wrong. With
// `setFirst` row 50 touches the top; without it, its lower edge touches the bottom of the view, at
// 800 - 300 = 500.
test.each([[false], [true]])(
  "scrolling to a distant row works if rows are higher than designed; with `setFirst`: %s",
  (asFirst) => {
    const list = listOf({ virtual: true });
    list.isAsyncInit = false;
    list.setItemRenderer((_index, row) => (row.height = 300));
    list.setNumItems(100);
    list.scrollToView(50, false, asFirst);
    expect(list.getItem(50)!.y - list.scrollPane!.posY).toBe(asFirst ? 0 : 500);
  },
);

// The list is 630 x 800 and has three rows of 200 x 100. Three columns fit, since 3 * 200 + 2 * 10
// = 620. Each line is centred by itself: two items start at (630 - 400) / 2 = 115, the single one
// after them at 215. At the bottom right, x is 630 - 200 and y starts at 800 - 300.
test.each<[string, Partial<ListData>, places: number[][]]>([
  [
    "in two columns",
    { layout: "flowRow", perLine: 2, gap: [10, 20] },
    [
      [0, 0],
      [210, 0],
      [0, 120],
    ],
  ],
  [
    "in as many columns as fit",
    { layout: "flowRow", gap: [10, 20] },
    [
      [0, 0],
      [210, 0],
      [420, 0],
    ],
  ],
  [
    "centred",
    { layout: "flowRow", perLine: 2, align: "center" },
    [
      [115, 0],
      [315, 0],
      [215, 100],
    ],
  ],
  [
    "at the bottom right",
    { align: "right", valign: "bottom" },
    [
      [430, 500],
      [430, 600],
      [430, 700],
    ],
  ],
  [
    "next to each other",
    { layout: "row", gap: [10, 0] },
    [
      [0, 0],
      [210, 0],
      [420, 0],
    ],
  ],
  [
    "in columns that are filled from the top",
    { layout: "flowColumn", perLine: 2 },
    [
      [0, 0],
      [0, 100],
      [200, 0],
    ],
  ],
])("a list places its items %s", (_case, design, places) => {
  const list = listOf({ scroll: undefined, ...design }, [630, 800]);
  list.isAsyncInit = false;
  list.setNumItems(3);
  expect(list.children.map(({ x, y }) => [x, y])).toEqual(places);
});

// Two gaps of 10 leave 600 of the 620, hence 200 for each of three columns; the fourth item starts
// a new line.
test("stretched items divide the width of their list", () => {
  const list = listOf({ layout: "flowRow", perLine: 3, gap: [10, 0], stretch: true }, [620, 800]);
  list.isAsyncInit = false;
  list.setNumItems(4);
  expect(list.children.map(({ x, width }) => [x, width])).toEqual([
    [0, 200],
    [210, 200],
    [420, 200],
    [0, 200],
  ]);
});

// Row 4 loses its selection when it is removed, so neither the index nor the button may show it
// once the count is 5 again.
test("a removed item that was selected doesn't leave its selection to a new item", () => {
  const list = listOf({ virtual: true });
  list.isAsyncInit = false;
  list.setNumItems(5);
  list.selectedIndex = 4;
  list.setNumItems(3);
  expect(list.selectedIndex).toBe(-1);
  list.setNumItems(5);
  expect((list.getItem(4) as UIButton).selected).toBe(false);
});

// Index 0 is set while rows are still missing. If it were applied again at the end of filling, it
// would overwrite the later tap on row 2.
test("a selection by tap while a list is being filled is kept when it is full", () => {
  const list = listOf({});
  list.setNumItems(12);
  list.setSelectedIndex(0);
  for (let i = 0; i < 4; i++) frame();
  list.childClicked(list.getItem(2)!);
  for (let i = 0; i < 12; i++) frame();
  expect(list.selectedIndex).toBe(2);
});

// The same rule has to hold for plain lists, whose index is also read after growing.
test("a list that shrinks and grows again has forgotten the selection of removed items", () => {
  for (const virtual of [false, true]) {
    const list = listOf({ virtual });
    list.isAsyncInit = false;
    list.setNumItems(6);
    list.setSelectedIndex(5);
    list.setNumItems(2);
    const { selectedIndex } = list;
    list.setNumItems(6);
    expect([selectedIndex, list.selectedIndex, (list.getItem(5) as UIButton).selected]).toEqual([
      -1,
      -1,
      false,
    ]);
  }
});

// Taps come one frame apart at the same spot. Three of them raise "a" to level 3 and remove it,
// which moves "b" under the finger; the last two must not reach "b". Each `fill` adds a click
// listener again, so the previous one has to be gone, or the second tap would report "a1" too.
test.each([true, false])(
  "the second of two quick taps on a row doesn't count for another entry that has moved there (virtual: %s)",
  (virtual) => {
    const { touches, height } = UIRoot.instance.stage;
    const list = listOf({ virtual });
    list.isAsyncInit = false;
    const clicked: string[] = [];
    const show = (entries: { name: string; level: number }[]) =>
      list.fill(entries, (row, { name, level }) =>
        row.addClickListener(() => {
          clicked.push(`${name}${level}`);
          if (level < 3) show([{ name, level: level + 1 }, ...entries.slice(1)]);
          else show(entries.slice(1));
        }),
      );
    show(["a", "b"].map((name) => ({ name, level: 1 })));
    for (let taps = 0; taps < 5; taps++) {
      touches.begin(1, 50, height - 50);
      touches.end(1, 50, height - 50);
      frame();
    }
    expect(clicked).toEqual(["a1", "a2", "a3"]);
  },
);

// The handler shortens the list in the middle of `scrollToView`. Three rows need 300 of 800, so
// the position has to return to 0.
test("scrolling to a row ends if the list becomes shorter meanwhile", () => {
  const list = listOf({ virtual: true });
  list.isAsyncInit = false;
  list.setNumItems(100);
  list.on(KitEvent.Scroll, () => list.setNumItems(3));
  list.scrollToView(99);
  expect([list.numItems, list.scrollPane!.posY]).toEqual([3, 0]);
});

test("a list that becomes shorter while its new rows are measured shows the right rows, also later", () => {
  const list = listOf({ virtual: true });
  list.isAsyncInit = false;
  let words = "old";
  list.setItemRenderer((index, item) => {
    item.height = 150 + (index % 3) * 50;
    item.text = `${words} ${index}`;
  });
  const texts = () => list.children.map((row) => row.text);
  list.on(KitEvent.Scroll, () => {
    // Without this check, the shrinking could be triggered again by each further scroll event.
    if (words === "new") return;
    words = "new";
    list.setNumItems(98);
  });
  list.setNumItems(100);
  list.scrollToView(99);
  list.scrollToView(97);
  // With 98 rows the last is 97. Rows 94 to 97 are 200, 250, 150 and 200 high, which fills the
  // view of 800 exactly.
  expect(texts()).toEqual(["new 94", "new 95", "new 96", "new 97"]);
  list.setNumItems(2);
  expect(texts()).toEqual(["new 0", "new 1"]);
});
