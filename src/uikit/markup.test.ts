/*
 * Checks that escaped texts come through unchanged and that faulty markup stays harmless. The
 * expected runs show which style each piece of text received.
 */
import { expect, test } from "vitest";
import { defaultStyle } from "../engine/text/Label";
import { escapeMarkup, parseMarkup } from "./markup";

const style = { ...defaultStyle, size: 20, color: "#000000" };

test.each([
  "[color=#ff0000]red[/color]",
  "<a href='hero:7'>free gold</a><br/>",
  "&lt;b&gt; & <3",
  "back\\slash \\[size=90]",
  "ends with \\",
])("escaped player texts are shown exactly as they were typed, in plain and rich texts: %s", (text) => {
  for (const elements of [false, true])
    expect(parseMarkup(escapeMarkup(text), style, { elements })).toEqual([{ text, style }]);
});

// Closing the colour also closes the bold part opened inside it. The later end tag then finds
// nothing to close, so "c" and "d" share one run in the original black.
test.each([
  ["a missing end tag", "a[color=#ff0000]b", ["a #000000", "b #ff0000"]],
  [
    "end tags in the wrong order",
    "[color=#ff0000]a[b]b[/color]c[/b]d",
    ["a #ff0000", "b #ff0000", "cd #000000"],
  ],
  ["a missing start tag", "a[/color]b", ["ab #000000"]],
  ["an invalid colour", "[color=url(x)]a[/color]", ["a #000000"]],
  ["an HTML element where these aren't allowed", "<b>a</b>", ["<b>a</b> #000000"]],
])("markup with %s doesn't affect the rest of the text", (_case, text, runs) => {
  expect(parseMarkup(text, style).map((run) => `${run.text} ${run.style.color}`)).toEqual(runs);
});

test("a part of a text can have its own opacity", () => {
  const runs = parseMarkup("far <color=#alpha51>farther</color> near", style, { elements: true });
  // The number after `alpha` is out of 255: 51 / 255 = 0.2. Without it, the opacity stays
  // undefined.
  expect(runs.map(({ text, alpha }) => [text, alpha])).toEqual([
    ["far ", undefined],
    ["farther", 0.2],
    [" near", undefined],
  ]);
});
