/*
 * Feeds the limiter ten seconds of evenly spaced frame times and checks the average rate as well
 * as the longest gap between drawn frames.
 */
import { expect, test } from "vitest";
import { FrameLimiter } from "./FrameLimiter";

test.each([
  { display: 60, wanted: 60, drawn: 60, longest: 1 },
  { display: 60, wanted: 30, drawn: 30, longest: 2 },
  { display: 90, wanted: 60, drawn: 60, longest: 2 },
  { display: 144, wanted: 60, drawn: 60, longest: 3 },
  { display: 50, wanted: 60, drawn: 50, longest: 1 },
  { display: 60.2, wanted: 60, drawn: 60.2, longest: 1 },
])("a display of $display frames a second draws $drawn of them if $wanted are requested", (row) => {
  const { display, wanted, drawn, longest } = row;
  const limiter = new FrameLimiter();
  const seconds = 10;
  const taken: number[] = [];
  for (let frame = 0; frame < display * seconds; frame++)
    if (limiter.shouldDraw((frame * 1000) / display, wanted)) taken.push(frame);
  expect(taken.length / seconds).toBeCloseTo(drawn, 0);
  // At 144 Hz and a limit of 60, every 2.4th frame is due, so gaps of 2 and 3 frames alternate.
  expect(Math.max(...taken.slice(1).map((frame, index) => frame - taken[index]!))).toBe(longest);
});
