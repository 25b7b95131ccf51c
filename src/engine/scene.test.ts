/*
 * Checks the scene graph without a renderer: drawing order, coordinates, component hooks, timers,
 * touches, pausing and greyness. Each test builds on a fresh scene and moves time by hand with
 * `Clock.tick`, so the results don't depend on real time.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Clock } from "./Clock";
import { Component, countRunningComponents } from "./Component";
import { GREY } from "./greyShader";
import { Node } from "./Node";
import { Picture } from "./Picture";
import { tween } from "./Tween";

let scene: Node;
beforeEach(() => {
  scene = new Node("scene");
  scene.becomeScene();
});

const createNode = (name: string, order = 0) => {
  const node = new Node(name);
  node.order = order;
  return node;
};
/**
 * Nothing renders here, so the sorting that pixi would do before drawing is asked for explicitly.
 * Gives the names from back to front.
 */
const drawn = () => {
  scene.view.sortChildren();
  return scene.view.children.map((view) => (view as unknown as { node: Node }).node.name).join(" ");
};

test("siblings are drawn by `order`, then in the order of `children`, also after changes", () => {
  const [a, b, c] = ["a", "b", "c"].map((name) => scene.addChild(createNode(name)));
  scene.addChild(createNode("back", -99999));
  expect(drawn()).toBe("back a b c");
  a!.order = 0.5;
  expect(drawn()).toBe("back b c a");
  a!.order = 0;
  expect(drawn()).toBe("back a b c");
  // The children are now c, a, b, back. With equal orders c comes first, while "back" stays behind
  // the others because of its order, although it is the last child.
  scene.setChildIndex(c!, 0);
  expect(drawn()).toBe("back c a b");
  b!.removeFromParent();
  scene.addChild(b!, 1);
  expect(drawn()).toBe("back c b a");
});

test("points are converted correctly between nodes with rotated, mirrored and scaled parents", () => {
  const parent = scene.addChild(createNode("parent"));
  parent.setPosition(100, 200);
  parent.angle = 90;
  parent.setScale(2);
  const child = parent.addChild(createNode("child"));
  child.setPosition(10, 0);
  // The child's (10, 0) is doubled to (20, 0), turned by 90 degrees to (0, 20) and moved by (100,
  // 200), which gives (100, 220).
  const at = child.localToGlobal({ x: 0, y: 0 });
  expect(at.x).toBeCloseTo(100);
  expect(at.y).toBeCloseTo(220);
  const back = child.globalToLocal(at);
  expect(back.x).toBeCloseTo(0);
  expect(back.y).toBeCloseTo(0);
});

test("a component's hooks run in order, and it gets frames only while its node is active", () => {
  const calls: string[] = [];
  class Recorder extends Component {
    override onLoad = () => void calls.push("load");
    override onEnable = () => void calls.push("enable");
    override start = () => void calls.push("start");
    override update = () => void calls.push("update");
    override onDisable = () => void calls.push("disable");
    override onDestroy = () => void calls.push("destroy");
  }
  const parent = createNode("parent");
  const child = parent.addChild(createNode("child"));
  child.addComponent(Recorder);
  // The parent isn't in the scene yet, so this frame must leave no trace in `calls`.
  Clock.tick(0.03);
  scene.addChild(parent);
  Clock.tick(0.03);
  parent.active = false;
  Clock.tick(0.03);
  parent.active = true;
  Clock.tick(0.03);
  parent.destroy();
  Clock.tick(0.03);
  // `start` comes with the first frame and isn't repeated after the pause, unlike `enable`.
  // Destroying the parent also disables and destroys the child's component, and the last tick adds
  // nothing.
  expect(calls.join(" ")).toBe("load enable start update disable enable update disable destroy");
  expect(countRunningComponents()).toBe(0);
  expect(child.isValid).toBe(false);
  // Late writes to a destroyed node must not throw, since other code may still hold a reference to
  // it.
  child.x = 5;
  expect(child.uuid).toBeUndefined();
});

test("timers keep their interval, aren't affected by a failing timer, and don't make up for a pause", () => {
  // Keeps the expected error out of the test output and counts the reports.
  const report = vi.spyOn(console, "error").mockImplementation(() => {});
  const component = scene.addChild(createNode("timers")).addComponent(Component);
  let ticks = 0;
  let thrice = 0;
  component.schedule(() => ticks++, 0.1);
  // An interval of 0 means every frame, and 2 is the number of repeats after the first run, so it
  // runs three times.
  component.schedule(() => thrice++, 0, 2);
  component.schedule(() => {
    throw new Error("on purpose");
  }, 0.1);
  for (let frame = 0; frame < 30; frame++) Clock.tick(1 / 30);
  // Thirty frames make one second, thus ten runs at 0.1. The failing timer is reported once, not
  // ten times.
  expect([ticks, thrice, report.mock.calls.length]).toEqual([10, 3, 1]);
  // A frame of 60 seconds spans 600 intervals, but the three frames from here on may add only two
  // runs.
  Clock.tick(60);
  Clock.tick(0.01);
  Clock.tick(0.01);
  expect(ticks).toBe(12);
});

test("a touch hits the frontmost node that is visible and touchable, but nothing that is clipped", () => {
  const plate = (name: string, order: number, parent = scene) => {
    const node = parent.addChild(createNode(name, order));
    node.setSize(100, 100);
    node.hitSelf = (x, y) => node.contains(x, y);
    return node;
  };
  const [front, back] = [plate("front", 2), plate("back", 1)];
  const badge = plate("badge", 0, front);
  badge.setPosition(60, 0);
  const touched = (x: number) => scene.hitTest({ x, y: 0 })?.name;
  // Plates are centred on their position: front covers -50 to 50 and badge 10 to 110. So 80 hits
  // the badge outside its parent, and 200 hits nothing.
  expect([touched(0), touched(80), touched(200)]).toEqual(["front", "badge", undefined]);
  front.clipsTouches = true;
  // Both points are on the badge, but 80 lies outside front, which now cuts off its children's
  // touches too.
  expect([touched(40), touched(80)]).toEqual(["badge", undefined]);
  badge.active = false;
  front.touchable = false;
  expect(touched(0)).toBe("back");
  back.order = 3;
  front.touchable = true;
  expect(touched(0)).toBe("back");
});

test("a node that is removed from the scene pauses, and continues when it is added again", () => {
  const parent = scene.addChild(createNode("parent"));
  const child = parent.addChild(createNode("child"));
  const tick = vi.fn();
  child.addComponent(Component).schedule(tick);
  // Moves 10 per tick of 0.1, so a frame that wrongly counted during the removal would show in
  // `x`.
  tween(child).to(0.2, { x: 20 }).start();
  const after = () => {
    Clock.tick(0.1);
    return [Math.round(child.x), tick.mock.calls.length];
  };
  expect(after()).toEqual([10, 1]);
  parent.removeFromParent();
  expect(after()).toEqual([10, 1]);
  scene.addChild(parent);
  expect(after()).toEqual([20, 2]);
});

test("children of a grey node are grey, and get their colours back under another parent", () => {
  const [shelf, table] = [scene.addChild(createNode("shelf")), scene.addChild(createNode("table"))];
  const vase = new Picture("vase");
  // The box in between shows that greyness reaches deeper descendants, not just direct children.
  shelf.addChild(createNode("box")).addChild(vase);
  // The grey state is read from the pixi field that carries it, as no pixels are drawn here.
  const isGrey = () => (vase.view as unknown as { _roundPixels: number })._roundPixels === GREY;
  shelf.grey = true;
  expect(isGrey()).toBe(true);
  table.addChild(vase);
  expect(isGrey()).toBe(false);
  vase.grey = true;
  shelf.addChild(vase);
  // The vase has been made grey itself, so it must stay grey when its ancestor no longer is.
  shelf.grey = false;
  expect(isGrey()).toBe(true);
});
