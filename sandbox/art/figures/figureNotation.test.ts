/*
 * Checks how `draw` turns the suffixes of a colour into markup: an opacity after the slash, and a
 * lighter or darker shade after the sign. Only the returned strings are compared; nothing is
 * rendered.
 */
import { expect, test } from "vitest";
import { draw } from "./figureNotation";

// The three commands take different routes: `patch` only fills, `oval` fills a path with an
// outline, and `line` only strokes, with its width of 4 after the colour.
test.each(["patch red/35 M0 0L9 9L0 9Z", "oval red/35 0 0 9", "line red/35 4 M0 0L9 9"])(
  "%s is translucent",
  (row) => {
    // 35 percent becomes 0.35. The leading hyphen lets `fill-opacity` and `stroke-opacity` both
    // match but not a plain `opacity`, which would make the renderer create a layer.
    expect(draw(row)).toContain('-opacity="0.35"');
  },
);

test("gradients can be drawn lighter or darker, too", () => {
  // `steel` is itself a gradient, `#FFFFFF>#9FC0CC`, so the shift has to reach both of its ends.
  // At +100 each end is mixed entirely into white, which leaves `#ffffff` twice. The comparison is
  // exact, so it also relies on `mix` returning lowercase hex digits.
  expect(draw("patch steel+100 M0 0L9 9L0 9Z")).toBe(draw("patch #ffffff>#ffffff M0 0L9 9L0 9Z"));
});
