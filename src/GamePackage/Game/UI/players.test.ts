/*
 * Checks that `shortName` keeps names up to a width of 16, where a Chinese character or an emoji
 * takes two, and never cuts an emoji in half.
 */
import { expect, test } from "vitest";
import { shortName } from "#game";

test.each([
  ["the maximum length that players can choose", "诸葛慕容上官", "诸葛慕容上官"],
  ["exactly the maximum width", "云淡风轻山高水长", "云淡风轻山高水长"],
  ["a longer text from a platform", "云淡风轻山高水长流", "云淡风轻山高..."],
  ["narrow letters", "Alexander the Great", "Alexander the..."],
  ["characters of two UTF-16 units", "🌙🌙🌙🌙🌙🌙🌙🌙🌙", "🌙🌙🌙🌙🌙🌙..."],
])("a name with %s is shortened to fit everywhere", (_what, name, shown) => {
  expect(shortName(name)).toBe(shown);
});
