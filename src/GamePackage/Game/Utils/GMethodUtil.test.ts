/*
 * Checks how `GMethodUtil` parses sticker codes, strips markup and spots possible account names.
 */
import { expect, test } from "vitest";
import { GMethodUtil } from "./GMethodUtil";

// A code needs exactly three characters: "{/12}" doesn't match and gives 401, whereas "{/abc}"
// matches but counts as 0.
test.each([
  ["{/300}", [true, 300]],
  ["{/299}", [false, 299]],
  ["{/abc}", [false, 0]],
  ["{/12}", [false, 401]],
  ["", []],
])("parsing the emoji code %s", (token, emoji) => expect(GMethodUtil.isfacesetURL(token)).toEqual(emoji));

test.each([
  ["<b>", ""],
  ["one\n\n \r\n\ntwo", "one\ntwo"],
  ["  hi <script src=x>\nsteal()</script><i\n>there</i> ", "hi there"],
  ["a < b", "a < b"],
])("removing the markup from %j gives %j", (text, cleaned) =>
  expect(GMethodUtil.clearHTML(text)).toBe(cleaned),
);

test.each([
  ["call 123 or 1234", "**** 123 or ****"],
  ["1234 12345 ab abc", "**** ***** ab ***"],
])('possible account names in a text are covered by stars: "%s" becomes "%s"', (text, covered) =>
  expect(GMethodUtil.checkThreeStar(text)).toBe(covered),
);

// Six characters in a row are enough, or six from the first Latin letter on, skipping others:
// "a风1风2风3风4风5" counts as "a12345".
test.each([
  ["风12345", false],
  ["风123456", true],
  ["1234风a1b", false],
  ["a风1风2风3风4风5", true],
  ["风", false],
])("whether %s looks like an account name: %s", (name, expected) => {
  expect(GMethodUtil.hasFirstIndexLettered(name)).toBe(expected);
});
