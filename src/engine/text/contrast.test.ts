/*
 * Checks that an unreadable text colour moves just past the contrast limit and keeps its hue, and
 * that special cases give fixed results. Light and dark backgrounds take different branches, so
 * both are covered.
 */
import { expect, test } from "vitest";
import { contrast, readableColorOn } from "./contrast";

const PAPER = "#EEDDBC";
const LACQUER = "#5A2F22";

/** Indices of red, green and blue, sorted by strength. The same order means a similar hue. */
const order = (color: string) =>
  [1, 3, 5].sort(
    (a, b) => Number.parseInt(color.slice(a, a + 2), 16) - Number.parseInt(color.slice(b, b + 2), 16),
  );

test.each([
  [PAPER, "#63d588"],
  [PAPER, "#fed721"],
  [PAPER, "#9259ed"],
  [PAPER, "#ef4532"],
  [LACQUER, "#22683A"],
  [LACQUER, "#9259ed"],
])("on %s, %s keeps its hue and changes only as much as readability needs", (background, color) => {
  const fitted = readableColorOn(background, color);
  expect(contrast(fitted, background)).toBeGreaterThanOrEqual(4.5);
  // The search halves the lightness range ten times and keeps the readable end, so the result
  // lands barely above 4.5.
  expect(contrast(fitted, background)).toBeLessThan(4.7);
  expect(order(fitted)).toEqual(order(color));
});

// `#11DF1780` counts as pure green: its green is 223 / 255 = 0.87, the others are below 0.2. Its
// alpha digits 80 are appended unchanged.
test.each([
  ["white becomes dark on a light background", PAPER, "#FFF", "#2A1A1C"],
  ["black becomes light on a dark background", LACQUER, "#000000", "#FFF3D9"],
  ["the opacity is kept", PAPER, "#FFFFFF80", "#2A1A1C80"],
  ["a readable colour isn't changed", LACQUER, "#63d588", "#63d588"],
  ["pure green becomes less bright on a dark background", LACQUER, "#11DF1780", "#63D58880"],
  ["a colour name isn't changed", PAPER, "tomato", "tomato"],
])("a text colour is adjusted to its background: %s", (_case, background, color, fitted) =>
  expect(readableColorOn(background, color)).toBe(fitted),
);
