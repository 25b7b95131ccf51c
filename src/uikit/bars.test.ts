/*
 * Checks progress bars and sliders through a small design that make() registers as a package and
 * adds to the root. The tests set values, let the clock run or send touches, and then compare the
 * size and place of the children named bar and grip. Each test gets a new stage.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ChildData,
  type ComponentData,
  createObject,
  KitEvent,
  UIPackage,
  type UIProgressBar,
  UIRoot,
  type UISlider,
} from "./index";

const piece = (name: string, width: number, height: number): ChildData => ({
  type: "graph",
  name,
  xy: [0, 0],
  size: [width, height],
});

function make<Bar extends UIProgressBar>(children: ChildData[], more: Partial<ComponentData> = {}) {
  const Bar: ComponentData = {
    type: "component",
    id: "0001",
    role: "progress",
    size: [100, 40],
    children,
    ...more,
  };
  UIPackage.add({ id: "barstest", name: "Bars", pages: [], items: { Bar } }, []);
  return UIRoot.instance.addChild(createObject("Bars", "Bar") as Bar);
}

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
  UIRoot.start(stage);
});

test("a progress bar accepts a maximum of 0 and values above the maximum, and a new animation replaces the running one", () => {
  const title: ChildData = { type: "text", name: "title", xy: [0, 0], size: [100, 30] };
  const bar = make([piece("bar", 100, 40), title], { progress: { title: "valueMax" } });
  bar.max = 0;
  bar.value = 0;
  expect(bar.getChild("bar")!.width).toBe(0);
  bar.max = 10;
  // The bar stops at its full width of 100, while the title still shows the real value.
  bar.value = 25;
  expect([bar.getChild("bar")!.width, bar.getChild("title")!.text]).toEqual([100, "25/10"]);
  const ends: string[] = [];
  bar.tweenValue(0, 0.2, { onEnd: () => ends.push("first") });
  bar.tweenValue(5, 0.2, { onEnd: () => ends.push("second") });
  // Ten frames are a third of a second, longer than either animation. The replaced one must not
  // report its end.
  for (let frame = 0; frame < 10; frame++) Clock.tick(1 / 30);
  expect([bar.value, ends]).toEqual([5, ["second"]]);
});

// The boxes are x, y, width and height, before and after the component doubles in the direction of
// filling. Filled from the right, a quarter of 100 starts at 75.
test.each([
  ["from the left", "bar", false, [0, 0, 25, 40], [0, 0, 50, 40]],
  ["from the right", "bar", true, [75, 0, 25, 40], [150, 0, 50, 40]],
  ["from the top", "bar_v", false, [0, 0, 100, 10], [0, 0, 100, 20]],
  ["from the bottom", "bar_v", true, [0, 30, 100, 10], [0, 60, 100, 20]],
])(
  "a progress bar at a quarter of its maximum is filled to a quarter %s, also after it was resized",
  (_case, name, reverse, quarter, grown) => {
    const bar = make([piece(name, 100, 40)], { progress: { reverse } });
    const filled = bar.getChild(name)!;
    const box = () => [filled.x, filled.y, filled.width, filled.height];
    bar.value = 25;
    expect(box()).toEqual(quarter);
    if (name === "bar") bar.width = 200;
    else bar.height = 80;
    expect(box()).toEqual(grown);
  },
);

test("a slider can be moved by touch, and only changes by touch send events", () => {
  const slider = make<UISlider>([piece("bar", 100, 40), piece("grip", 20, 40)], { role: "slider" });
  const onChange = vi.fn();
  slider.on(KitEvent.StatusChanged, () => onChange(slider.value));
  slider.max = 8;
  slider.value = 2;
  // The grip is 20 wide and so has 80 of the 100 to travel; 2 of 8 puts it at 20. Setting the
  // value by code sent no event.
  expect([slider.getChild("grip")!.x, onChange.mock.calls]).toEqual([20, []]);
  // Touches count y from the bottom of the stage, the components from the top.
  const at = stage.height - 20;
  stage.touches.begin(1, 50, at);
  slider.wholeNumbers = true;
  stage.touches.move(1, 63, at);
  // Far beyond the right end, so the value stops at the maximum.
  stage.touches.move(1, 500, at);
  stage.touches.end(1, 500, at);
  // After the touch has ended, moving must not change the value.
  stage.touches.move(1, 0, at);
  expect(onChange.mock.calls.flat()).toEqual([4, 5, 8]);
  expect(slider.getChild("grip")!.x).toBe(80);
  slider.value = 4;
  slider.width = 200;
  // The travel is now 180, and half of it is 90.
  expect(slider.getChild("grip")!.x).toBe(90);
});
