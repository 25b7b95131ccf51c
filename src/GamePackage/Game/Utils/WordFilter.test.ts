/*
 * Checks the masking of forbidden words in two ways: with chosen texts, and with random ones
 * compared to a plain replacement of one word after the other.
 */
import { expect, test } from "vitest";
import { WordFilter } from "./WordFilter";

// Words of equal length go in list order, hence the two results for "abc". The emoji counts as two
// characters, so it becomes two stars.
test.each([
  [["dark", "ar"], "xdarky", "x****y"],
  [["ar"], "xdarky", "xd**ky"],
  [["bad"], "bad, bad and BAD", "***, *** and BAD"],
  [["aa"], "aaa", "**a"],
  [["bc", "ab"], "abc", "a**"],
  [["ab", "bc"], "abc", "**c"],
  [["bc", "abc", "cde"], "abcde", "***de"],
  [["坏人", "🔥"], "一个坏人🔥", "一个****"],
  [["*", ""], "a*b", "a*b"],
  [[], "all", "all"],
])("with the forbidden words %j, %s becomes %s", (words, text, masked) =>
  expect(new WordFilter(words).mask(text)).toBe(masked),
);

test("overlapping words are masked as if one word after the other was replaced", () => {
  let seed = 7;
  // The fixed seed draws the same words on every run. The product stays below 2^53, so no digits
  // are lost.
  const draw = (limit: number) => (seed = (seed * 48271) % 2147483647) % limit;
  const write = (length: number) => Array.from({ length }, () => "abc"[draw(3)]).join("");
  for (let round = 0; round < 300; round++) {
    const words = Array.from({ length: 4 }, () => write(1 + draw(4)));
    const text = write(12);
    let expected = text;
    // The sort is stable, so words of equal length keep their list order, as in the filter.
    for (const word of words.toSorted((a, b) => b.length - a.length)) {
      expected = expected.replaceAll(word, "*".repeat(word.length));
    }
    expect(new WordFilter(words).mask(text), `${words} in ${text}`).toBe(expected);
  }
});
