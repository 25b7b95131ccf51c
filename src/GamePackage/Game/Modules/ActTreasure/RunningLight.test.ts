/*
 * Checks the path, the duration and the speed of the light without a board, by feeding it ticks of
 * 0.03 seconds.
 */
import { expect, test } from "vitest";
import { RunningLight } from "./RunningLight";

function run(light: RunningLight, place: number, isTen = false) {
  const passed: number[] = [];
  let seconds = 0;
  light.moveTo(place, isTen);
  // The limit of 60 seconds turns a light that never arrives into a failed test instead of an
  // endless loop.
  while (light.needMoveDis > 0 && seconds < 60) {
    seconds += 0.03;
    if (light.tick(0.03).hasMoved) passed.push(light.curIndex);
  }
  return { passed, seconds };
}

test("the light runs a full lap and on to its target, slows down at the end, and is faster for ten draws", () => {
  const light = new RunningLight(15);
  for (const [place, steps] of [
    [1, 15],
    [4, 18],
    [2, 28],
  ]) {
    // The same light goes on from its last target: from 4 to 2 it takes a lap of 15 and 13 more.
    const { passed, seconds } = run(light, place);
    expect([passed.length, passed.at(-1)]).toEqual([steps, place]);
    // At full speed a step takes two ticks, 0.06 seconds, so only a light that slows down needs
    // longer.
    expect(seconds).toBeGreaterThan(steps * 0.06);
  }
  const { passed, seconds } = run(light, 2, true);
  expect(passed).toHaveLength(15);
  expect(seconds).toBeLessThan(0.6);
});
