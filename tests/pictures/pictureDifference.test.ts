/*
 * Changes a copy of the reference picture "mask" and checks whether differenceFromReference
 * reports it, once for a real error and once for a harmless shift.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { createCanvas, type Image, loadImage, type SKRSContext2D } from "@napi-rs/canvas";
import { expect, test } from "vitest";
import { differenceFromReference, REFERENCES } from "./pictureDifference";

/** The progress bar in the reference picture "mask", in pixels. */
const BAR = { end: 118, top: 118, height: 16 };

test.each<[string, (context: SKRSContext2D, picture: Image) => void, boolean]>([
  [
    "a bar that is two pixels too long is detected",
    (context, picture) => {
      const { end, top, height } = BAR;
      // Repeats columns 116 and 117 at 118 and 119. Of these 2 × 16 pixels, 20 lie in one square
      // of the comparison and 12 in the one below, both more than MAX_DEVIATIONS.
      context.drawImage(picture, end - 2, top, 2, height, end, top, 2, height);
    },
    true,
  ],
  [
    "differently smoothed edges are accepted",
    (context, picture) => context.drawImage(picture, 0.25, 0.25),
    false,
  ],
])("%s", async (_case, change, isFound) => {
  const picture = await loadImage(readFileSync(join(REFERENCES, "mask.png")));
  const canvas = createCanvas(picture.width, picture.height);
  const context = canvas.getContext("2d");
  context.drawImage(picture, 0, 0);
  change(context, picture);
  expect(!!(await differenceFromReference("mask", await canvas.encode("png")))).toBe(isFound);
});
