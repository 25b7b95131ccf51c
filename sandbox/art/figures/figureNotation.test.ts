import { expect, test } from "vitest";
import { draw } from "./figureNotation";

test.each(["patch red/35 M0 0L9 9L0 9Z", "oval red/35 0 0 9", "line red/35 4 M0 0L9 9"])(
  "%s is translucent",
  (row) => {
    expect(draw(row)).toContain('-opacity="0.35"');
  },
);
