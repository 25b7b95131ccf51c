import { expect, test } from "vitest";
import { RunningLight } from "./RunningLight";

/** The places that the light passes on its way, and for how long it runs, looked at every 0.03 seconds. */
function run(light: RunningLight, place: number, isTen = false) {
  const passed: number[] = [];
  let seconds = 0;
  light.moveTo(place, isTen);
  while (light.needMoveDis > 0 && seconds < 60) {
    seconds += 0.03;
    if (light.tick(0.03).hasMoved) passed.push(light.curIndex);
  }
  return { passed, seconds };
}

test("the light goes forward by a lap and then on to its place, slower at the end, and fast for ten", () => {
  const light = new RunningLight(15);
  for (const [place, steps] of [
    [1, 15],
    [4, 18],
    [2, 28],
  ]) {
    const { passed, seconds } = run(light, place);
    expect([passed.length, passed.at(-1)]).toEqual([steps, place]);
    expect(seconds).toBeGreaterThan(steps * 0.06);
  }
  const { passed, seconds } = run(light, 2, true);
  expect(passed).toHaveLength(15);
  expect(seconds).toBeLessThan(0.6);
});
