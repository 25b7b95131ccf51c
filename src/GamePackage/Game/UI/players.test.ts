import { expect, test } from "vitest";
import { shortName } from "#game";

test.each([
  ["the longest that a player may choose", "诸葛慕容上官", "诸葛慕容上官"],
  ["one with just as much room", "云淡风轻山高水长", "云淡风轻山高水长"],
  ["a platform's longer one", "云淡风轻山高水长流", "云淡风轻山高..."],
  ["narrow letters", "Alexander the Great", "Alexander the..."],
  ["letters of two units", "🌙🌙🌙🌙🌙🌙🌙🌙🌙", "🌙🌙🌙🌙🌙🌙..."],
])("a name with %s is shortened to fit everywhere", (_what, name, shown) => {
  expect(shortName(name)).toBe(shown);
});
