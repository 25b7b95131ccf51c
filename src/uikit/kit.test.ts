/*
 * Builds a small package in memory and drives its screen as a game and a player would: with
 * setters, touches on the stage and ticks of the clock. The package is added once, while each test
 * gets a new stage, root and screen, so that changed objects don't reach the next test. Animations
 * and postponed work wait for `frames`, so a test decides whether it looks at a state before,
 * during or after them.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ComponentData,
  createObject,
  KitEvent,
  type PackageData,
  type UIButton,
  type UIComponent,
  type UIEvent,
  type UIList,
  type UIObject,
  UIPackage,
  type UIRichText,
  UIRoot,
} from "./index";

/**
 * `data` comes last, so that it can replace each of the defaults.
 */
const part = (id: string, data: Partial<ComponentData>): ComponentData => ({
  type: "component",
  id,
  size: [100, 40],
  children: [],
  ...data,
});

const items: PackageData["items"] = {
  Row: part("row1", {
    size: [200, 50],
    role: "button",
    children: [{ type: "text", name: "title", xy: [0, 0], size: [100, 30] }],
  }),
  Check: part("chk1", {
    role: "button",
    button: { mode: "check" },
    controllers: [{ name: "button", pages: ["up", "selected"] }],
  }),
  Page: part("pag1", {
    size: [200, 100],
    overflow: "scroll",
    scroll: { direction: "vertical" },
    children: [
      {
        type: "text",
        name: "words",
        xy: [0, 0],
        size: [200, 0],
        text: { size: 20, color: "#000000", autoSize: "height" },
      },
    ],
  }),
  Screen: part("scr1", {
    size: [720, 1280],
    controllers: [{ name: "state", pages: ["closed", "open"] }],
    transitions: [
      {
        name: "show",
        steps: [{ time: 0, target: "box", action: "alpha", from: 0, to: 1, duration: 0.2, ease: "linear" }],
      },
    ],
    children: [
      {
        type: "component",
        name: "box",
        src: "Check",
        xy: [310, 620],
        size: [100, 40],
        pivot: [0.5, 0.5],
        relations: [{ target: "", sides: ["center-center", "bottom-bottom"] }],
        gears: [
          { kind: "xy", controller: "state", values: { open: [310, 20] }, base: [310, 620] },
          { kind: "visible", controller: "state", pages: ["closed", "open"] },
        ],
      },
      {
        type: "rich",
        name: "note",
        xy: [0, 0],
        size: [300, 100],
        text: { size: 20, color: "#000000" },
        gears: [{ kind: "visible", controller: "state", pages: ["open"] }],
      },
      {
        type: "list",
        name: "rows",
        xy: [0, 200],
        size: [200, 400],
        list: {
          item: "Test/Row",
          layout: "column",
          gap: [0, 10],
          virtual: true,
          scroll: { direction: "vertical" },
        },
      },
      { type: "component", name: "missing", src: "Nowhere/Thing", xy: [0, 0], size: [10, 10] },
    ],
  }),
};

let stage: Stage;
let screen: UIComponent;

beforeAll(() => {
  UIPackage.add({ id: "testtest", name: "Test", pages: [], items }, []);
});
beforeEach(() => {
  // The test screen contains a child whose package is missing, on purpose.
  vi.spyOn(console, "error").mockImplementation(() => {});
  stage = new Stage();
  UIRoot.start(stage);
  screen = UIRoot.instance.addChild(createObject("Test", "Screen") as UIComponent);
});

/**
 * At 30 frames per second, 3 frames are 0.1 seconds and 20 are about 0.67.
 */
const frames = (count: number) => {
  for (let frame = 0; frame < count; frame++) Clock.tick(1 / 30);
};
const tap = (object: UIObject) => {
  // `localToGlobal` counts y from the top, but touches count it from the bottom, hence
  // `stage.height - y` here and in the tests below.
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2);
  stage.touches.begin(1, x, stage.height - y);
  stage.touches.end(1, x, stage.height - y);
};

test("an object keeps its layout relations on every page, and an index that is too large selects the last page", () => {
  const box = screen.getChild("box")!;
  // The screen grows by 200 in height. The box keeps its distance from the bottom, so its y goes
  // from 620 to 820, while its x stays because the width is the same.
  screen.setSize(720, 1480);
  expect([box.x, box.y]).toEqual([310, 820]);
  const state = screen.getController("state")!;
  state.selectedPage = "open";
  // The gear moves the box by the difference between its two places, 20 - 620 = -600, so it gets
  // to 820 - 600 = 220 rather than to the designed 20.
  expect(box.y).toBe(220);
  expect(screen.getChild("note")!.internalVisible).toBe(true);
  state.selectedIndex = 0;
  expect(box.y).toBe(820);
  expect(screen.getChild("note")!.internalVisible).toBe(false);
  state.selectedIndex = 99;
  expect(state.selectedPage).toBe("open");
});

test("each change of size sends an event at once, and several together send one a moment later", () => {
  const box = screen.getChild("box")!;
  const events: string[] = [];
  for (const event of [KitEvent.SizeChanged, KitEvent.SizeDelayChange])
    box.on(event, () => events.push(`${event} ${box.width}`));
  box.width = 110;
  box.width = 120;
  // The delayed event needs the clock to advance. It is sent once, with the final width.
  frames(2);
  expect(events).toEqual(["uikit_size_changed 110", "uikit_size_changed 120", "uikit_size_delay_change 120"]);
});

test("rotation and scaling keep the pivot in place, and points are converted correctly", () => {
  const box = screen.getChild("box")!;
  box.setScale(2, 2);
  box.rotation = 90;
  // The middle is the pivot, so it stays at 310 + 50 and 620 + 20.
  const middle = box.localToGlobal(50, 20);
  expect(middle.x).toBeCloseTo(360);
  expect(middle.y).toBeCloseTo(640);
  const corner = box.localToGlobal({ x: 0, y: 0 });
  // The corner is 50 to the left of the pivot and 20 above it. Doubled, that is (-100, -40), and a
  // quarter turn clockwise makes it (40, -100), so the corner is at 360 + 40 and 640 - 100.
  expect(corner.x).toBeCloseTo(400);
  expect(corner.y).toBeCloseTo(540);
  expect(box.globalToLocal(corner).x).toBeCloseTo(0);
});

test("a check button changes before its click listener runs, a listener replaces another one with the same key, and a hidden button isn't clicked", () => {
  const box = screen.getChild<UIButton>("box")!;
  const events: unknown[] = [];
  box.addClickListener(() => events.push("replaced"));
  // Without a key, both listeners share the default one, so this one replaces the first. The key
  // 11 and the symbol are separate, so their listeners are called as well.
  box.addClickListener(() => events.push(box.selected));
  box.addClickListener(() => events.push("other"), 11);
  const ownKey = Symbol("own");
  for (const text of ["replaced", "own"]) box.addClickListener(() => events.push(text), ownKey);
  tap(box);
  expect(events.splice(0)).toEqual([true, "other", "own"]);
  // The event alone calls the listeners but doesn't toggle the button: `selected` is still true.
  box.dispatchEvent(KitEvent.Click);
  expect(events.splice(0)).toEqual([true, "other", "own"]);
  box.removeClickListener(ownKey);
  box.dispatchEvent(KitEvent.Click);
  expect(events.splice(0)).toEqual([true, "other"]);
  box.visible = false;
  tap(box);
  expect(events).toEqual([]);
});

test("a long press needs an object that doesn't move, and a click follows it", () => {
  const box = screen.getChild("box")!;
  const events: string[] = [];
  const hold = (during = () => {}) => {
    const { x, y } = box.localToGlobal(50, 20);
    stage.touches.begin(1, x, stage.height - y);
    during();
    // Longer than the 0.5 seconds that the long press takes.
    frames(20);
    // One of the cases disposes the box while the finger is down.
    if (box.isValid) stage.touches.end(1, x, stage.height - y);
    // A check button ignores a quick second tap.
    frames(20);
    return events.splice(0);
  };
  box.addClickListener(() => events.push("click"));
  const listen = () =>
    box.addLongPressListener(
      () => events.push("press"),
      0.5,
      () => events.push("release"),
    );
  listen();
  expect(hold()).toEqual(["press", "release", "click"]);
  // The box moves by only 10, so the finger, which was 20 from its edges, is still on it. The
  // press is dropped, but the release and the click still come.
  expect(hold(() => (box.y += 10))).toEqual(["release", "click"]);
  box.removeLongPressListener();
  expect(hold()).toEqual(["click"]);
  listen();
  // Neither the press nor the release may be reported for an object that is gone.
  expect(hold(() => box.dispose())).toEqual([]);
});

test("changes that a click listener makes to its button are kept when the press animation ends", () => {
  const row = screen.addChild(createObject("Test", "Row") as UIButton);
  row.addClickListener(() => {
    row.setPosition(100, 60);
    row.setScale(2);
  });
  const { x, y } = row.localToGlobal();
  stage.touches.begin(1, x + 10, stage.height - y - 10);
  frames(10);
  // While the finger is down, the press animation has moved the left edge from 0 to 6.
  expect(row.localToGlobal().x).toBeCloseTo(6);
  stage.touches.end(1, x + 10, stage.height - y - 10);
  frames(10);
  const [start, end] = [row.localToGlobal(), row.localToGlobal(row.width, row.height)];
  // The listener's position and scale remain: the 200 x 50 row, doubled, reaches from (100, 60) to
  // (500, 160).
  expect([start.x, start.y, end.x, end.y].map(Math.round)).toEqual([100, 60, 500, 160]);
});

test("the listener of a link is called before the text's own click listener, and can stop the event", () => {
  // The note is only visible on this page, and a hidden text couldn't be tapped.
  screen.getController("state")!.selectedPage = "open";
  const note = screen.getChild<UIRichText>("note")!;
  note.autoSize = "both";
  note.text = "<a href='hero:7'>云游客</a>[color=#ff0000]来了[/color]";
  const events: string[] = [];
  note.on(KitEvent.Link, (href: string, event: UIEvent) => {
    events.push(href);
    event.stopPropagation();
  });
  note.addClickListener(() => events.push("click"));
  const at = note.localToGlobal(10, 10);
  stage.touches.begin(1, at.x, stage.height - at.y);
  stage.touches.end(1, at.x, stage.height - at.y);
  // There is no "click" because the link's listener stopped the event.
  expect(events).toEqual(["hero:7"]);
  // The link keeps the color of the text, while the markup changes that of the words after it.
  expect(note.node.layout.lines[0]!.pieces.map((piece) => piece.run.style.color)).toEqual([
    "#000000",
    "#ff0000",
  ]);
});

test("a picture in a text has the size that it specifies, otherwise that of its package item or of a letter", () => {
  const note = screen.getChild<UIRichText>("note")!;
  const sizeOf = (image: string) => {
    note.text = `<img ${image}/>`;
    const { gap } = note.node.layout.lines[0]!.pieces[0]!.run;
    return [gap!.width, gap!.height];
  };
  // Only the width is given, so the height comes from the package item, which is 100 x 40.
  expect(sizeOf("src='ui://Test/Check' width = 30 offset=-3")).toEqual([30, 40]);
  expect(sizeOf("src='ui://Test/Check' offset=35")).toEqual([100, 40]);
  // This one isn't in a package, so it gets the size of a letter, 20.
  expect(sizeOf("src='Icon/money/money1.png'")).toEqual([20, 20]);
});

test("a list of 10,000 rows only has objects for the visible ones while it is scrolled", () => {
  const list = screen.getChild<UIList>("rows")!;
  const seen = new Set<number>();
  list.setItemRenderer((index, item) => {
    seen.add(index);
    item.text = `row ${index}`;
  });
  list.setNumItems(10_000);
  // The rows are not created at once, but in the following frames.
  expect(list.numChildren).toBe(0);
  frames(10);
  // A row takes 50 plus a gap of 10, so the height of 400 shows at most 8 rows, even if the first
  // and the last are cut off.
  expect(list.numChildren).toBeLessThanOrEqual(9);
  // There is no gap after the last row.
  expect(list.scrollPane!.contentHeight).toBe(10_000 * 60 - 10);
  list.scrollToView(5000, false, true);
  expect(list.numChildren).toBeLessThanOrEqual(9);
  expect(list.getItem(5000)!.text).toBe("row 5000");
  expect(list.getItem(0)).toBeNull();
  const before = list.scrollPane!.posY;
  stage.touches.begin(1, 50, stage.height - 500);
  stage.touches.move(1, 50, stage.height - 480);
  stage.touches.move(1, 50, stage.height - 300);
  // The finger moves up by 200, of which the first 10 don't scroll.
  expect(list.scrollPane!.posY).toBeCloseTo(before + 190, 0);
  stage.touches.end(1, 50, stage.height - 300);
  frames(60);
  expect(list.numChildren).toBeLessThanOrEqual(9);
  // Jumping to row 5000 must not render the rows in between.
  expect(seen.size).toBeLessThan(60);
  list.resizeToFit(7);
  // Seven rows and the six gaps between them make 410.
  expect(list.height).toBe(7 * 50 + 6 * 10);
});

test("a component can be scrolled to the end of its text, even if the text is set later", () => {
  const page = screen.addChild(createObject("Test", "Page") as UIComponent);
  // The text is designed with a height of 0 and grows with its 40 lines, far beyond the page's
  // height of 100.
  page.getChild("words")!.text = Array(40).fill("line").join("\n");
  frames(1);
  stage.touches.begin(1, 50, stage.height - 90);
  stage.touches.move(1, 50, stage.height - 70);
  stage.touches.move(1, 50, stage.height - 10);
  stage.touches.end(1, 50, stage.height - 10);
  frames(40);
  expect(page.scrollPane!.posY).toBeGreaterThan(60);
});

test("a tap on a row selects it before the listeners run, and they can read the previous selection", () => {
  const list = screen.getChild<UIList>("rows")!;
  // The rows must exist right away, because the test taps one without letting a frame pass.
  list.isAsyncInit = false;
  list.setNumItems(5);
  list.selectedIndex = 1;
  const events: number[][] = [];
  list.on(KitEvent.ClickItem, () => events.push([list.selectedIndex, list.previousIndex]));
  tap(list.getItem(3)!);
  expect(events).toEqual([[3, 1]]);
  expect((list.getItem(1) as UIButton).selected).toBe(false);
});

test("a transition calls back exactly once, also if it is hidden, but never after its owner is disposed", () => {
  const show = screen.getTransition("show")!;
  const ended = vi.fn();
  // The transition must run and call back although nothing of it can be seen.
  screen.visible = false;
  show.play(ended);
  // The first value is applied as soon as it is played, before any frame.
  expect(screen.getChild("box")!.alpha).toBe(0);
  frames(3);
  // 3 frames are 0.1 seconds, half of the step's 0.2.
  expect(screen.getChild("box")!.alpha).toBeCloseTo(0.5);
  // Playing it again before its end drops the first callback, so only one call follows.
  show.play(ended);
  frames(10);
  expect(ended).toHaveBeenCalledTimes(1);
  show.play(ended);
  // The disposal interrupts a running transition, and the next `play` starts from a disposed
  // owner. Neither may add a call.
  screen.dispose();
  frames(10);
  show.play(ended);
  frames(10);
  expect(ended).toHaveBeenCalledTimes(1);
});

test("a dragged object follows the finger, and isn't clicked", () => {
  const box = screen.getChild<UIButton>("box")!;
  box.draggable = true;
  const events: string[] = [];
  for (const event of [KitEvent.DragStart, KitEvent.DragEnd, KitEvent.Click])
    box.on(event, () => events.push(event));
  const dropped = vi.fn();
  screen.on(KitEvent.Drop, dropped);
  const { x, y } = box.localToGlobal(50, 20);
  stage.touches.begin(1, x, stage.height - y);
  // Touches count y upwards, so subtracting 40 moves the box down by 40, from 620 to 660. The
  // distance is 50, enough to start a drag.
  stage.touches.move(1, x + 30, stage.height - y - 40);
  stage.touches.end(1, x + 30, stage.height - y - 40);
  expect([box.x, box.y]).toEqual([340, 660]);
  expect(events).toEqual([KitEvent.DragStart, KitEvent.DragEnd]);
  // The box itself is skipped in the search for a target, and the screen behind it is the one that
  // listens.
  expect(dropped).toHaveBeenCalledWith(screen, box);
});

test("while one finger drags an object, a second finger can't drag another, nor click it", () => {
  const events: string[] = [];
  const places = [100, 300].map((x, i) => {
    const row = screen.addChild(createObject("Test", "Row") as UIButton);
    row.setPosition(x, 60);
    row.draggable = true;
    for (const event of [KitEvent.DragStart, KitEvent.DragEnd, KitEvent.Click])
      row.on(event, () => events.push(`${i} ${event}`));
    const at = row.localToGlobal(10, 10);
    return [at.x, stage.height - at.y] as const;
  });
  // Both fingers are down and have moved before either is lifted, so the second one tries to drag
  // during the first drag. Its move of 20 would be enough otherwise.
  for (const [finger, [x, y]] of places.entries()) {
    stage.touches.begin(finger, x, y);
    stage.touches.move(finger, x + 20, y);
  }
  // The first finger ends its drag before the second one moves again. That further move must not
  // start a drag either, since the second finger's attempt has already been given up.
  for (const [finger, [x, y]] of places.entries()) {
    stage.touches.move(finger, x + 30, y);
    stage.touches.end(finger, x + 30, y);
  }
  // The second row gets no click, because the refused drag also cancels it.
  expect(events).toEqual([`0 ${KitEvent.DragStart}`, `0 ${KitEvent.DragEnd}`]);
});
