/*
 * Measures the script cost of moving 3,000 pictures, of building and disposing of a screen, and of
 * scrolling a virtual list of 10,000 rows. Each measurement hands two functions to `compare`,
 * which calls them in turn and returns a typical fast time for both. Nothing runs by itself here:
 * the code updates the transforms and ticks the clock by hand, so that this work falls within the
 * measured time.
 */
import { Container, Sprite, Texture, updateRenderGroupTransforms } from "pixi.js";
import { Clock, Node, Picture, Stage } from "#engine";
import {
  type ChildData,
  createObject,
  type PackageData,
  type UIComponent,
  type UIList,
  UIPackage,
  UIRoot,
} from "#uikit";
import type { Report } from "./timing";

const PICTURES = 3000;
const ROW_HEIGHT = 60;

/** Script time, without rendering. */
export default function (report: Report) {
  movingPictures(report);
  screens(report);
}

function movingPictures(report: Report) {
  // As a render group of its own, the container can have its transforms updated by a direct call,
  // without a renderer.
  const bareRoot = new Container({ isRenderGroup: true });
  const sprites = Array.from({ length: PICTURES }, () => bareRoot.addChild(new Sprite(Texture.WHITE)));
  const root = new Container({ isRenderGroup: true });
  const scene = new Node();
  root.addChild(scene.view);
  scene.becomeScene();
  const pictures = Array.from({ length: PICTURES }, () => scene.addChild(new Picture("", Texture.WHITE)));
  const bare = (frame: number) => {
    // Each measured turn after the first moves every sprite by 1 on both axes, so that no
    // transform can stay as it was. Turn 5 puts the sprite with index 3 at (8, 2).
    for (const [index, sprite] of sprites.entries()) sprite.position.set(frame + index, frame - index);
    updateRenderGroupTransforms(bareRoot.renderGroup, true);
  };
  const ours = (frame: number) => {
    for (const [index, picture] of pictures.entries()) picture.setPosition(frame + index, frame - index);
    updateRenderGroupTransforms(root.renderGroup, true);
  };
  const [bareCost, ourCost] = compare(bare, ours, 300);
  report(
    "3,000 moving pictures, against bare PixiJS",
    ourCost / bareCost,
    1.3,
    `${ourCost.toFixed(2)} ms a frame`,
  );
  report("3,000 moving pictures, ms of script", ourCost, 2);
}

function screens(report: Report) {
  // Has to come before the first `createObject`, which looks up `Screen` and `Table` in this
  // package.
  UIPackage.add(packageOf(), []);
  const root = UIRoot.start(new Stage());
  const open = () => {
    const screen = root.addChild(createObject("Bench", "Screen") as UIComponent);
    Clock.tick(0.016);
    screen.dispose();
  };
  // There is nothing to compare with, so the first function is empty and its cost is dropped.
  const [, cost] = compare(() => {}, open, 40);
  report("building, showing and disposing of a screen of 300 objects, ms", cost, 16);

  const list = root.addChild(createObject("Bench", "Table") as UIComponent).getChild<UIList>("rows")!;
  list.isAsyncInit = false;
  list.setItemRenderer((index, item) => {
    item.text = `第${index}名`;
  });
  list.setNumItems(10_000);
  let maxRows = 0;
  // The last turn scrolls to 999 × 60 = 59,940, far from the end of the list at 600,000, so no
  // turn is spent standing still there.
  const [, scroll] = compare(
    () => {},
    (frame) => {
      // By a whole row per frame, so that the list has to fill a new row each time.
      list.scrollPane!.posY = frame * ROW_HEIGHT;
      Clock.tick(0.016);
      maxRows = Math.max(maxRows, list.numChildren);
    },
    1000,
  );
  report("scrolling a list of 10,000 rows, ms a frame", scroll, 2);
  // The list is 600 high and a row 60, so 10 rows fit; the limit leaves room for two more at the
  // edges.
  report("rows alive in a view of 10", maxRows, 12);
}

function packageOf(): PackageData {
  const text = { size: 22, color: "#2A1A1C", autoSize: "none" as const };
  const row: ChildData[] = [{ type: "text", name: "title", xy: [0, 0], size: [200, 40], text }];
  // Ten columns, with texts, images and `Row` components taking turns: index 57 is a text at [490,
  // 200], and index 58 an image at [560, 200].
  const children = Array.from({ length: 300 }, (_, index): ChildData => {
    const place = {
      name: `n${index}`,
      xy: [(index % 10) * 70, Math.floor(index / 10) * 40] as [number, number],
      size: [60, 30] as [number, number],
    };
    if (index % 3 === 0) return { type: "text", ...place, text: { ...text, text: `攻击 ${index}` } };
    return index % 3 === 1 ? { type: "image", ...place } : { type: "component", ...place, src: "Row" };
  });
  // `screens` fetches the list by the name `rows`, and `item` names the component that is created
  // for a row.
  const rows: ChildData = {
    type: "list",
    name: "rows",
    xy: [0, 0],
    size: [400, 600],
    list: { item: "Row", layout: "column", virtual: true, scroll: { direction: "vertical" } },
  };
  return {
    id: "benchpak",
    name: "Bench",
    pages: [],
    items: {
      Row: { type: "component", id: "row1", size: [400, ROW_HEIGHT], role: "button", children: row },
      Screen: { type: "component", id: "scr1", size: [720, 1280], children },
      Table: { type: "component", id: "tab1", size: [720, 1280], children: [rows] },
    },
  };
}

/** Returns milliseconds per call. The calls alternate, so that other load on the machine affects both equally. */
function compare(first: (turn: number) => void, second: (turn: number) => void, turns: number) {
  // One array per function. Each receives `turns` costs, of which the result is a single one:
  // index 30 of 300 after sorting.
  const costs: [number[], number[]] = [[], []];
  // Negative turns are the warm-up, a fifth as many as the measured ones: 300 turns start at -60.
  // The functions get 0 for them, and their time isn't recorded.
  for (let turn = -turns / 5; turn < turns; turn++) {
    for (const [index, work] of [first, second].entries()) {
      const start = performance.now();
      work(Math.max(turn, 0));
      if (turn >= 0) costs[index]!.push(performance.now() - start);
    }
  }
  // On a busy machine most calls are slowed down, so a fast one counts (the 10th percentile).
  return costs.map((all) => all.sort((a, b) => a - b)[Math.floor(turns / 10)]!) as [number, number];
}
