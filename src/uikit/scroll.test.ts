/*
 * Drives scrolling lists with simulated touches, wheel turns and calls by code, and checks the
 * scroll position and the clicks afterwards. Before each test a new stage is made and a list 300
 * high is opened with ten boxes of 100, so its content is 1000 high and it can scroll by 700. Each
 * box contains a small list of its own, for the nested cases. Touches carry their own timestamps,
 * while animations advance only in `frames`, so a test decides exactly how much happens between
 * two touches.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ChildData,
  type ComponentData,
  createObject,
  KitEvent,
  type ListData,
  UIComponent,
  type UIList,
  UIPackage,
  UIRoot,
} from "./index";

const rowsOf = (item: string, height: number, list: Partial<ListData> = {}): ChildData => ({
  type: "list",
  name: "rows",
  xy: [0, 0],
  size: [200, height],
  list: { item, layout: "column", scroll: { direction: "vertical" }, ...list },
});
const part = (id: string, size: [number, number], children: ChildData[] = []): ComponentData => ({
  type: "component",
  id,
  size,
  children,
});

let stage: Stage;
let outer: UIList;
let taps: number;

beforeAll(() => {
  const items = {
    Row: part("row1", [200, 50]),
    Box: part("box1", [200, 100], [rowsOf("Scroll/Row", 100)]),
    Screen: part("scr1", [720, 1280], [rowsOf("Scroll/Box", 300)]),
    Pages: part(
      "pag1",
      [720, 1280],
      [
        rowsOf("Scroll/Row", 100, {
          layout: "pagination",
          scroll: { direction: "horizontal", pageMode: true },
        }),
      ],
    ),
  };
  // The package registry is static, so adding the package once is enough for all tests.
  UIPackage.add({ id: "scrollit", name: "Scroll", pages: [], items }, []);
});

beforeEach(() => {
  stage = new Stage();
  // Must come before `open`, which adds the screen to the root's instance.
  UIRoot.start(stage);
  outer = open("Screen", 10);
  taps = 0;
  outer.on(KitEvent.ClickItem, () => taps++);
});

function open(name: string, count: number) {
  const screen = UIRoot.instance.addChild(createObject("Scroll", name) as UIComponent);
  const list = screen.getChild<UIList>("rows")!;
  fill(list, count);
  return list;
}

function fill(list: UIList, count: number) {
  // Tests reach for the rows right after filling a list, without running a frame, so the rows must
  // exist by then.
  list.isAsyncInit = false;
  list.setNumItems(count);
}

const inner = (index: number) => outer.getChildAt(index).getChild("rows") as UIList;
/**
 * Tests count y downwards from the top, the stage's touches upwards from the bottom.
 */
const at = (y: number) => stage.height - y;
const frames = (count: number) => {
  for (let frame = 0; frame < count; frame++) Clock.tick(1 / 60);
};

/** In 0.1 s. Then the finger rests for `hold` ms. */
function flick(from: number, distance: number, { hold = 0, x = 50, across = 0 } = {}) {
  stage.touches.begin(1, x, at(from), 1000);
  for (let step = 1; step <= 10; step++)
    stage.touches.move(1, x + (across * step) / 10, at(from + (distance * step) / 10), 1000 + step * 10);
  stage.touches.end(1, x + across, at(from + distance), 1100 + hold);
}

test("if the content becomes shorter while it scrolls to its end, it stops at the new end", () => {
  const pane = outer.scrollPane!;
  pane.scrollBottom(true);
  frames(5);
  // Five boxes are 500 high, so the end moves from 700 to 500 - 300 = 200 while the animation is
  // still heading for the old one.
  outer.setNumItems(5);
  frames(3);
  flick(50, 0);
  frames(60);
  expect(pane.posY).toBe(200);
});

test("after a flick the content continues at the finger's speed, but not if the finger rested before it was lifted", () => {
  flick(250, -100, { hold: 200 });
  expect(outer.scrollPane!.posY).toBeCloseTo(90);
  frames(60);
  expect(outer.scrollPane!.posY).toBeCloseTo(90);
  flick(250, -100);
  // Read before any frame has run, so it contains only the drag itself and none of the movement
  // after it.
  const left = outer.scrollPane!.posY;
  frames(1);
  // A flick at 1,000 units per second scrolls by 17 units in the first frame.
  expect(outer.scrollPane!.posY - left).toBeGreaterThan(14);
  expect(outer.scrollPane!.posY - left).toBeLessThan(18);
  frames(120);
  expect(outer.scrollPane!.posY).toBeGreaterThan(left + 300);
});

test.each(["one after the other", "at the same time"])(
  "if two fingers touch a list (%s), only the first one to drag scrolls, and the other one doesn't click",
  (when) => {
    stage.touches.begin(1, 50, at(250));
    if (when === "at the same time") stage.touches.begin(2, 150, at(250));
    // A drag of 110 units, of which the first 10 don't count, leaves the list at 100. From here on
    // it must follow this finger alone.
    stage.touches.move(1, 50, at(140));
    if (when === "one after the other") stage.touches.begin(2, 150, at(250));
    for (const moved of [20, 40, 60]) {
      stage.touches.move(2, 150, at(250 - moved));
      stage.touches.move(1, 50, at(140 - moved));
      expect(outer.scrollPane!.posY).toBeCloseTo(100 + moved);
    }
    // The second finger is lifted exactly where it came down, which would be a click if no drag
    // were going on.
    stage.touches.move(2, 150, at(250));
    stage.touches.end(2, 150, at(250));
    expect([outer.scrollPane!.posY, taps]).toEqual([160, 0]);
    stage.touches.end(1, 50, at(80));
  },
);

test("a tap that stops a movement doesn't click, and content caught beyond the edge returns", () => {
  flick(250, -100);
  frames(5);
  // This tap lands while the content is still moving and only stops it. The same tap on resting
  // content then clicks.
  flick(100, 0);
  expect(taps).toBe(0);
  flick(100, 0);
  expect(taps).toBe(1);
  outer.scrollPane!.scrollTop();
  flick(50, 200, { hold: 200 });
  expect(outer.scrollPane!.posY).toBeLessThan(-50);
  // The content is on its way back from beyond the top edge when the next tap catches it. It must
  // not stay there.
  frames(2);
  flick(100, 0);
  frames(30);
  expect(outer.scrollPane!.posY).toBe(0);
});

test("a list inside another one scrolls to its end, then touch and wheel scroll the outer one", () => {
  // Three rows of 50 in a height of 100 let this inner list scroll by 50. The next one gets a
  // single row and can't scroll at all.
  fill(inner(0), 3);
  fill(inner(1), 1);
  flick(90, -40, { hold: 200 });
  expect([inner(0).scrollPane!.posY, outer.scrollPane!.posY]).toEqual([30, 0]);
  inner(0).scrollPane!.scrollBottom();
  flick(90, -40, { hold: 200 });
  expect([inner(0).scrollPane!.posY, outer.scrollPane!.posY]).toEqual([50, 30]);
  // The outer list stands at 30, so the second box covers 70 to 170 and this touch begins in it.
  // The drag goes to the outer list, which moves from 30 to 60.
  flick(150, -40, { hold: 200 });
  expect([inner(1).scrollPane!.posY, outer.scrollPane!.posY]).toEqual([0, 60]);
  // The pointer is over the first inner list, which is already at its end, so the outer one takes
  // the whole turn: 60 + 100 = 160.
  stage.touches.wheel(50, at(20), 100);
  frames(30);
  expect(outer.scrollPane!.posY).toBe(160);
});

test("the wheel continues from where its last turn ends, also if rows above have grown meanwhile", () => {
  const { scrollPane } = outer;
  scrollPane!.scrollTo(0, 300);
  stage.touches.wheel(50, at(20), -100);
  frames(3);
  // The first turn heads for 200. Growth of 80 above shifts that goal to 280, and the second turn
  // takes off 100, which gives 180.
  scrollPane!.setContentSize(scrollPane!.contentWidth, scrollPane!.contentHeight + 80, { x: 0, y: 80 });
  stage.touches.wheel(50, at(20), -100);
  frames(30);
  expect(scrollPane!.posY).toBe(180);
});

test("dragging an object doesn't scroll the list around it, and the object stays under the finger in a scaled parent", () => {
  const row = outer.getChildAt(0) as UIComponent;
  row.draggable = true;
  outer.setScale(0.5);
  // At half scale, 30 units of the finger are 60 units in the list, so the row must end at 60.
  flick(20, 30, { hold: 200 });
  expect([outer.scrollPane!.posY, row.y]).toEqual([0, 60]);
  row.draggable = false;
  flick(100, -20, { hold: 200 });
  expect(outer.scrollPane!.posY).toBeGreaterThan(0);
});

test("pages are turned one at a time, also by a short quick flick", () => {
  const pages = open("Pages", 8);
  const { scrollPane } = pages;
  // Scrolls by only a small part of the page's width of 200, but quickly, which is enough to turn
  // the page.
  flick(50, 0, { x: 150, across: -40 });
  frames(120);
  expect(scrollPane!.posX).toBe(200);
  // Nearly a whole page's width and fast, and still just one page further.
  flick(50, 0, { x: 190, across: -180 });
  frames(120);
  expect(scrollPane!.posX).toBe(400);
  // The same short distance as at first, but the finger rests before it is lifted, so the page
  // springs back.
  flick(50, 0, { x: 150, across: -40, hold: 200 });
  frames(120);
  expect(scrollPane!.posX).toBe(400);
});

test("scrolling to a row takes the shortest way, or puts it at the top", () => {
  const bring = (index: number, setFirst?: boolean) => {
    const row = outer.getChildAt<UIComponent>(index)!;
    outer.scrollPane!.scrollToView(row, false, setFirst);
    return [outer.scrollPane!.posY, row.localToGlobal().y];
  };
  // Each call starts where the one before it ended. Row 4 ends at 500, so the list goes to 200;
  // row 3 is then already in view and nothing moves; row 1 lies above and comes to the top at 100.
  // With `setFirst`, row 3 goes to the top although it could be seen lower down.
  expect([bring(4), bring(3), bring(1), bring(3, true)]).toEqual([
    [200, 200],
    [200, 100],
    [100, 0],
    [300, 0],
  ]);
});

test("a drag across the scrolling direction doesn't scroll and still clicks, and a blocked list doesn't scroll", () => {
  const { scrollPane } = outer;
  flick(50, 0, { across: 80 });
  expect([scrollPane!.posY, taps]).toEqual([0, 1]);
  scrollPane!.touchEnabled = false;
  flick(250, -100);
  frames(30);
  expect([scrollPane!.posY, outer.scrollPane!.isDragged]).toEqual([0, false]);
  scrollPane!.touchEnabled = true;
  scrollPane!.scrollBlockers.add(outer);
  flick(250, -100);
  frames(30);
  expect(scrollPane!.posY).toBe(0);
});

test("a list that is too short to scroll can still be pulled down to refresh it", () => {
  outer.setNumItems(1);
  let pulls = 0;
  outer.on(KitEvent.PullDownRelease, () => pulls++);
  flick(50, 100);
  expect(pulls).toBe(1);
});

test("scrolling by code can be animated, and sends one event at the end", () => {
  const { scrollPane } = outer;
  let ends = 0;
  outer.on(KitEvent.ScrollEnd, () => ends++);
  scrollPane!.setPosY(400, true);
  frames(9);
  expect(scrollPane!.posY).toBeGreaterThan(200);
  expect(scrollPane!.posY).toBeLessThan(400);
  frames(20);
  expect([scrollPane!.posY, ends]).toEqual([400, 1]);
  scrollPane!.setPosY(9999);
  // Positions beyond the end are limited to 1000 - 300 = 700.
  expect(scrollPane!.posY).toBe(700);
});

test("the arrows show in which direction there is more content", () => {
  const [topArrow, bottomArrowp] = [new UIComponent(), new UIComponent()];
  outer.setArrow({ topArrow, bottomArrowp });
  const shown = () => [topArrow, bottomArrowp].map(({ visible }) => visible);
  expect(shown()).toEqual([false, true]);
  const after = (y: number) => {
    outer.scrollPane!.posY = y;
    // The arrows are checked only after some frames, as they need not change at once.
    frames(13);
    return shown();
  };
  expect([after(300), after(700)]).toEqual([
    [true, true],
    [true, false],
  ]);
  outer.setNumItems(2);
  frames(13);
  expect(shown()).toEqual([false, false]);
});

test("the picture at the bottom of a list is visible only while no rows cover it", () => {
  const picture = new UIComponent();
  picture.setPosition(0, 200);
  outer.setFooterPicture(picture);
  const shownWith = (rows: number) => {
    outer.setNumItems(rows);
    frames(13);
    return picture.visible;
  };
  // Two rows end at 200, just where the picture begins, so it is visible. Ten rows cover it, and
  // in a list without rows it stays hidden too.
  expect([10, 2, 0].map(shownWith)).toEqual([false, true, false]);
});
