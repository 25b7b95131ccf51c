import { Rectangle, Texture } from "pixi.js";
import { beforeEach, expect, test, vi } from "vitest";
import { Clock } from "./Clock";
import { Component, runningComponents } from "./Component";
import { blankSource, freeTexture } from "./images";
import { Node } from "./Node";
import { Picture } from "./Picture";
import { Touches } from "./Touches";
import { PictureView } from "./views";

let scene: Node;
beforeEach(() => {
  scene = new Node("scene");
  scene.becomeScene();
});

const named = (name: string, order = 0) => {
  const node = new Node(name);
  node.order = order;
  return node;
};
const drawn = () => {
  scene.view.sortChildren();
  return scene.view.children.map((view) => (view as unknown as { node: Node }).node.name).join(" ");
};

test("siblings are drawn by order, then by place, also after changes", () => {
  const [a, b, c] = ["a", "b", "c"].map((name) => scene.addChild(named(name)));
  scene.addChild(named("back", -99999));
  expect(drawn()).toBe("back a b c");
  a!.order = 0.5;
  expect(drawn()).toBe("back b c a");
  a!.order = 0;
  expect(drawn()).toBe("back a b c");
  scene.setChildIndex(c!, 0);
  expect(drawn()).toBe("back c a b");
  b!.removeFromParent();
  scene.addChild(b!, 1);
  expect(drawn()).toBe("back c b a");
});

test("points go from node to node through turned, mirrored and scaled parents", () => {
  const parent = scene.addChild(named("parent"));
  parent.setPosition(100, 200);
  parent.angle = 90;
  parent.setScale(2);
  const child = parent.addChild(named("child"));
  child.setPosition(10, 0);
  const at = child.localToGlobal({ x: 0, y: 0 });
  expect(at.x).toBeCloseTo(100);
  expect(at.y).toBeCloseTo(220);
  const back = child.globalToLocal(at);
  expect(back.x).toBeCloseTo(0);
  expect(back.y).toBeCloseTo(0);
});

test("a component hears its hooks in order and gets frames only while its node is active", () => {
  const heard: string[] = [];
  class Recorder extends Component {
    override onLoad = () => void heard.push("load");
    override onEnable = () => void heard.push("enable");
    override start = () => void heard.push("start");
    override update = () => void heard.push("update");
    override onDisable = () => void heard.push("disable");
    override onDestroy = () => void heard.push("destroy");
  }
  const parent = named("parent");
  const child = parent.addChild(named("child"));
  child.addComponent(Recorder);
  Clock.tick(0.03);
  scene.addChild(parent);
  Clock.tick(0.03);
  parent.active = false;
  Clock.tick(0.03);
  parent.active = true;
  Clock.tick(0.03);
  parent.destroy();
  Clock.tick(0.03);
  expect(heard.join(" ")).toBe("load enable start update disable enable update disable destroy");
  expect(runningComponents()).toBe(0);
  expect(child.isValid).toBe(false);
  child.x = 5;
  expect(child.uuid).toBeUndefined();
});

test("timers keep their pace, survive a failing neighbour and never make up for a pause", () => {
  const report = vi.spyOn(console, "error").mockImplementation(() => {});
  const component = scene.addChild(named("timers")).addComponent(Component);
  let ticks = 0;
  let thrice = 0;
  component.schedule(() => ticks++, 0.1);
  component.schedule(() => thrice++, 0, 2);
  component.schedule(() => {
    throw new Error("on purpose");
  }, 0.1);
  for (let frame = 0; frame < 30; frame++) Clock.tick(1 / 30);
  expect([ticks, thrice, report.mock.calls.length]).toEqual([10, 3, 1]);
  Clock.tick(60);
  Clock.tick(0.01);
  Clock.tick(0.01);
  expect(ticks).toBe(12);
});

test("a finger is heard by what it first touched until it leaves, and clicks only there", () => {
  const heard: string[] = [];
  const pad = (name: string, x: number) => {
    const node = scene.addChild(named(name));
    node.setPosition(x, 50);
    node.setSize(100, 100);
    node.hitSelf = (px, py) => node.contains(px, py);
    for (const event of ["touch-start", "touch-move", "touch-end", "click"])
      node.on(event, () => heard.push(`${name} ${event}`));
    return node;
  };
  pad("left", 50);
  const right = pad("right", 150);
  const touches = new Touches(scene);
  touches.begin(1, 60, 60);
  touches.move(1, 160, 60);
  touches.end(1, 160, 60);
  touches.begin(1, 160, 60);
  touches.end(1, 170, 60);
  expect(heard).toEqual([
    "left touch-start",
    "left touch-move",
    "left touch-end",
    "right touch-start",
    "right touch-end",
    "right click",
  ]);
  right.active = false;
  touches.begin(1, 160, 60);
  expect(heard).toHaveLength(6);
});

test("a texture that goes leaves an empty place where it was shown", () => {
  const [whole, source] = [new Texture({ source: blankSource(64, 64) }), blankSource(64, 64)];
  const part = new Texture({ source, frame: new Rectangle(0, 0, 32, 32) });
  const pictures = [whole, part].map((texture) => scene.addChild(new Picture("", texture)));
  freeTexture(whole);
  freeTexture(part, false);
  expect(pictures.map(({ view }) => view.texture.source)).toEqual([
    Texture.EMPTY.source,
    Texture.EMPTY.source,
  ]);
  expect(source.destroyed).toBe(false);
  for (const picture of pictures) picture.setSize(20, 20);
});

test("a picture takes any size without scaling its children", () => {
  const view = new PictureView();
  const node = new Node("picture", view as PictureView & { node: Node });
  node.addChild(named("badge"));
  view.setDisplaySize(50, 20);
  expect(view.children).toHaveLength(1);
  expect(view.scale.x).toBe(1);
});
