/*
 * Checks tweens against exact positions by ticking the shared `Clock` by hand, in frames of 0.05
 * seconds. The list of running tweens is static and outlives a test, so each test must end or stop
 * what it starts; a check after each one enforces that.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Clock } from "./Clock";
import { eases } from "./ease";
import { Node } from "./Node";
import { Tween, tween } from "./Tween";

const scene = new Node("scene");
scene.becomeScene();
afterEach(() => expect(Tween.runningCount).toBe(0));

function advance(seconds: number) {
  // Rounding keeps a floating-point error in the product from adding a frame.
  for (let frame = 0; frame < Math.round(seconds * 20); frame++) Clock.tick(0.05);
}

test("a tween runs its steps in order, pauses while its node is hidden and ends when the node is destroyed", () => {
  const node = scene.addChild(new Node("moving"));
  let ended = 0;
  tween(node)
    .to(0.1, { x: 100 })
    .parallel(tween(node).by(0.1, { y: 10 }), tween(node).to(0.05, { opacity: 0 }))
    .call(() => ended++)
    .start();
  advance(0.05);
  expect(node.x).toBeCloseTo(50);
  node.active = false;
  advance(0.05);
  expect(node.x).toBeCloseTo(50);
  node.active = true;
  advance(0.1);
  // The first frame completes x. The second is halfway through the parallel step of 0.1 seconds: y
  // is 5, while the shorter opacity tween is already done.
  expect([node.x, node.y, node.opacity, ended]).toEqual([100, 5, 0, 0]);
  advance(0.05);
  expect([node.y, ended]).toEqual([10, 1]);
  tween(node).to(1, { x: 0 }).start();
  // Nothing else ends this tween; `afterEach` would find it still running.
  node.destroy();
  advance(0.1);
});

test("a tween that is stopped and restarted in the same frame keeps its speed", () => {
  const target = { x: 0 };
  const moving = tween(target).to(1, { x: 100 }).start();
  moving.stop();
  moving.start();
  advance(0.1);
  moving.stop();
  // If the restart had put it in the list twice, x would be 20.
  expect(target.x).toBeCloseTo(10);
});

test("a jump goes up and returns to the start", () => {
  const target = { y: 5 };
  tween(target).jump(0.4, 60).start();
  const heights = [0.1, 0.1, 0.2].map((seconds) => {
    advance(seconds);
    return Math.round(target.y);
  });
  // 4 * 60 * 0.25 * 0.75 = 45 above the start of 5, then 60 at half time, then 0.
  expect(heights).toEqual([50, 65, 5]);
});

test("an endless tween loses no time between repetitions", () => {
  let passes = 0;
  const endless = tween({})
    .delay(0.06)
    .call(() => passes++)
    .repeat()
    .start();
  advance(3);
  endless.stop();
  // If the rest of a frame were dropped, each pass would take two frames, and there would be 30
  // instead of 3 / 0.06 = 50.
  expect(passes).toBe(50);
});

test("all tweens of a target can be stopped, or only those with a tag", () => {
  const [target, other] = [
    { x: 0, y: 0 },
    { x: 0, y: 0 },
  ];
  for (const one of [target, other]) {
    tween(one).to(1, { x: 100 }).tagged(7).start();
    tween(one).to(1, { y: 100 }).start();
  }
  Tween.stopTarget(target, 7);
  advance(0.1);
  Tween.stopTarget(target);
  advance(0.1);
  expect([target, other].map(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual([
    [0, 10],
    [20, 20],
  ]);
  Tween.stopTarget(other);
});

test("a tween that throws ends, and the others continue", () => {
  const consoleError = vi.spyOn(console, "error").mockImplementation(() => {});
  const target = { x: 0 };
  tween({})
    .call(() => {
      throw new Error("on purpose");
    })
    .start();
  tween(target).to(0.1, { x: 100 }).start();
  advance(0.2);
  // The one call reports the error thrown above.
  expect([target.x, consoleError.mock.calls.length]).toEqual([100, 1]);
  consoleError.mockRestore();
});

test("every easing function starts at 0 and ends at 1", () => {
  const strays = Object.entries(eases).filter(([, ease]) => ease(0) > 0.001 || Math.abs(ease(1) - 1) > 1e-9);
  expect(strays.map(([name]) => name)).toEqual([]);
});
