/*
 * Builds a small package whose one component has two shapes, a page controller and a single
 * transition, then plays that transition and reads properties while the clock is moved by hand.
 * `componentWith` puts the steps of a case on a new stage, and `valuesOverTime` samples the result
 * every tenth of a second, so the expected values don't depend on real time.
 */
import { expect, test, vi } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ChildData,
  createObject,
  type StepData,
  type UIComponent,
  type UIObject,
  UIPackage,
  UIRoot,
} from "./index";

const TENTH = 0.1;

function componentWith(...steps: StepData[]) {
  const child = (name: string): ChildData => ({ type: "graph", name, xy: [0, 0], size: [10, 10] });
  const children = [child("a"), child("b")];
  // A step may bring its own `ease`, as it is spread last. With linear as the default, half the
  // time gives half the change.
  const transitions = [{ name: "t", steps: steps.map((step) => ({ ease: "linear", ...step })) }];
  const controllers = [{ name: "state", pages: ["here", "there"] }];
  const Moving = {
    type: "component",
    id: "0001",
    size: [100, 100],
    children,
    controllers,
    transitions,
  } as const;
  UIPackage.add({ id: "movement", name: "Movement", pages: [], items: { Moving: Moving as never } }, []);
  UIRoot.start(new Stage());
  return UIRoot.instance.addChild(createObject("Movement", "Moving") as UIComponent);
}

/**
 * Returns one value more than `steps`, since the first is read before any tick. Rounding to two
 * decimals hides the error of adding up 0.1.
 */
function valuesOverTime(steps: number, readValue: () => number) {
  const values = [readValue()];
  for (let step = 0; step < steps; step++) {
    Clock.tick(TENTH);
    values.push(readValue());
  }
  return values.map((value) => Math.round(value * 100) / 100);
}

const alphaOf = (object: UIObject) => () => object.alpha;

test("an object that appears later has its initial value from the start, and one that disappears is visible first", () => {
  const component = componentWith(
    { time: 0, target: "a", action: "alpha", from: 0, to: 1, duration: 0.2 },
    { time: 0.3, target: "a", action: "alpha", from: 1, to: 0, duration: 0.1 },
    { time: 0.2, target: "b", action: "alpha", from: 0, to: 1, duration: 0.1 },
  );
  const [a, b] = component.children as [UIObject, UIObject];
  const transition = component.getTransition("t")!;
  transition.play();
  // The step of `b` runs from 0.2 to 0.3, so the samples at 0, 0.1 and 0.2 show its `from` and the
  // one at 0.3 its `to`.
  expect(valuesOverTime(4, alphaOf(b))).toEqual([0, 0, 0, 1, 1]);
  transition.play();
  expect(valuesOverTime(5, alphaOf(a))).toEqual([0, 0.5, 1, 1, 0, 0]);
  transition.setToStart();
  expect([a.alpha, b.alpha, transition.playing]).toEqual([0, 0, false]);
});

test("steps and transitions are repeated as often as requested, steps also back and forth", () => {
  const component = componentWith({
    time: 0,
    target: "a",
    action: "rotation",
    from: 0,
    to: 20,
    duration: 0.2,
    repeat: 2,
    yoyo: true,
  });
  const turn = () => component.getChild("a")!.rotation;
  const transition = component.getTransition("t")!;
  let ends = 0;
  transition.play(() => ends++);
  // `repeat: 2` means two passes after the first, and `yoyo` reverses the middle one: up to 20,
  // back to 0, up to 20. That takes 0.6 seconds, so the last sample repeats the end value.
  expect(valuesOverTime(7, turn)).toEqual([0, 10, 20, 10, 0, 10, 20, 20]);
  expect(ends).toBe(1);
  transition.timeScale = 2;
  transition.play(() => ends++, 2);
  // At double speed a tick covers a whole pass. The transition plays twice, 20, 0, 20 and again
  // 20, 0, 20, yet the callback runs once.
  expect(valuesOverTime(6, turn)).toEqual([0, 20, 0, 20, 20, 0, 20]);
  expect(ends).toBe(2);
});

test("a stopped transition stays at its end or current state, and calls back only if requested", () => {
  const component = componentWith({ time: 0, target: "a", action: "alpha", from: 0, to: 1, duration: 0.2 });
  const a = component.getChild("a")!;
  const transition = component.getTransition("t")!;
  const ended = vi.fn();
  // Both calls share `ended`, so the returned count adds up: 0 after the first, 1 after the
  // second.
  const stopHalfWay = (...how: [setToComplete?: boolean, callBack?: boolean]) => {
    transition.play(ended);
    Clock.tick(TENTH);
    transition.stop(...how);
    return [valuesOverTime(2, alphaOf(a)), ended.mock.calls.length];
  };
  expect(stopHalfWay()).toEqual([[1, 1, 1], 0]);
  expect(stopHalfWay(false, true)).toEqual([[0.5, 0.5, 0.5], 1]);
});

test.each<
  [StepData["action"], from: unknown, to: unknown, (object: UIObject) => unknown, half: unknown, end: unknown]
>([
  ["xy", [0, 0], [40, 20], ({ node }) => [node.x, -node.y], [20, 10], [40, 20]],
  ["size", [10, 10], [30, 20], ({ width, height }) => [width, height], [20, 15], [30, 20]],
  ["scale", [1, 1], [3, 2], ({ scaleX, scaleY }) => [scaleX, scaleY], [2, 1.5], [3, 2]],
  ["skew", [0, 0], [30, 0], ({ node }) => Math.round(node.skewX), 15, 30],
  ["visible", true, false, ({ visible }) => visible, false, false],
  [
    "page",
    undefined,
    ["state", "there"],
    ({ parent }) => parent!.getController("state")!.selectedPage,
    "there",
    "there",
  ],
])(
  "a step changes the %s gradually if it is a number, otherwise at once",
  (action, from, to, read, half, end) => {
    const target = action === "page" ? "" : "a";
    const duration = action === "page" ? undefined : 0.2;
    const component = componentWith({ time: 0, target, action, from, to, duration });
    const a = component.getChild("a")!;
    component.getTransition("t")!.play();
    Clock.tick(TENTH);
    // One tick is half of 0.2 seconds: a width from 10 to 30 reads 20, while `visible` and `page`
    // already have their end value.
    expect(read(a)).toEqual(half);
    Clock.tick(TENTH);
    expect(read(a)).toEqual(end);
  },
);
