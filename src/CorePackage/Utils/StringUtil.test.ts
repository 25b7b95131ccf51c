/*
 * Runs the text helpers on fixed inputs and compares the exact results, mostly in tables of
 * arguments and expected text. `beforeAll` fills `StringUtil.Desc`, from which amounts and Chinese
 * numerals take their words, so those tests depend on it. Many cases lie at limits: missing
 * values, decimals that are cut instead of rounded, and the ends of ranges.
 */
import { beforeAll, describe, expect, test } from "vitest";
import { StringUtil } from "./StringUtil";

beforeAll(() => {
  // The position in the string is the number, so 零 becomes `common_0` and 十 becomes `common_10`.
  const numerals = [..."零一二三四五六七八九十"].map((word, number) => [`common_${number}`, word]);
  StringUtil.Desc = { ...Object.fromEntries(numerals), common_w: "万", common_y: "亿" };
});

// A missing value blocks the ones after it: with `undefined` first, 5 is never used and both
// placeholders stay. "%%" is matched before the "s" behind it, so "%%s" gives "%s" and uses no
// value. Even "%.0f" writes one decimal.
test.each<[unknown[], string]>([
  [["%s/%s", 3, 5], "3/5"],
  [["%s/%s", 3], "3/%s"],
  [["%s/%s", undefined, 5], "%s/%s"],
  [["%s%s%d", 0, false, ""], "0false"],
  [["%d and %5", 3.7], "3.7 and %5"],
  [["%s%%", 50], "50%"],
  [["%%s", 50], "%s"],
  [["%.2f %.2f %.2f %.0f", 1.5, 0.05, 2.999, 7], "1.50 0.05 2.99 7.0"],
  [["%.1f", -1.25], "-1.2"],
  [["%s wins", "$& $1"], "$& $1 wins"],
  [[["%s, %s", "from", "a list"]], "from, a list"],
  [[], ""],
])("the placeholders of %j are replaced", (args, text) => expect(StringUtil.format(...args)).toBe(text));

test("`formatForArray` doesn't change a text without values, and `formatByList` ignores decimal placeholders", () => {
  expect(StringUtil.formatForArray("%s%%", [])).toBe("%s%%");
  expect(StringUtil.formatForArray("%s%%", [100])).toBe("100%");
  expect(StringUtil.formatByList(["at %s: %.2f%%", 5])).toBe("at 5: %.2f%");
  expect(StringUtil.formatByList([])).toBe("");
});

describe("`formatTime` writes durations as text", () => {
  // Built from local time, since `formatTime` reads dates in the device's time zone; the expected
  // text is then the same everywhere. Month 2 is March.
  const march = new Date(2024, 2, 5, 9, 7, 3).getTime() / 1000;
  test.each<[number, Parameters<typeof StringUtil.formatTime>[1], string]>([
    [-5, undefined, "00:00"],
    [3725, "m", "62:05"],
    [59.9, "h", "00:00:59"],
    [360000, "h", "100:00:00"],
    [90061, "d", "1:1:1:1"],
    [march, "month", "03/05 9:7"],
    [march, "y", "2024-3-5:9:7:3"],
  ])("%s seconds in mode %s are written as %s", (seconds, mode, text) =>
    expect(StringUtil.formatTime(seconds, mode)).toBe(text),
  );

  // Mode "h" passes hours, minutes and seconds; a format with two placeholders leaves out the
  // seconds.
  test("the caller of `formatTime` can pass a format", () => {
    expect(StringUtil.formatTime(3725, "h", "%s h %s min")).toBe("01 h 02 min");
  });
});

// Cutting keeps 99,999,999 below the next unit: 99,999 thousands become 9999.9万, where rounding
// would give 10000万.
test.each([
  [0.5, "0"],
  [-3, "0"],
  [undefined, "0"],
  [9999, "9999"],
  [10000, "1万"],
  ["123456", "12.3万"],
  [99_999_999, "9999.9万"],
  [125_000_000, "1.2亿"],
])("the amount %s is abbreviated as %s", (amount, text) => expect(StringUtil.transValue(amount)).toBe(text));

test.each([
  [0, "零"],
  [10, "十"],
  [11, "十一"],
  ["20", "二十"],
  [23, "二十三"],
  [100, ""],
  [-1, ""],
  [undefined, ""],
])('the number %s is written as "%s"', (number, words) =>
  expect(StringUtil.transNumToChnNum(number)).toBe(words),
);

test("text length, trimming and splitting work as screens and patch scripts expect", () => {
  expect(StringUtil.getStringLen("英雄ab")).toBe(6);
  expect(StringUtil.limitStringLen("abc", 0)).toBe("a");
  expect(StringUtil.trim(" a \u3000 b\n")).toBe("ab");
  expect(StringUtil.lua_string_split("a,b,,c", ",")).toEqual(["a", "b", "", "c"]);
  expect(StringUtil.lua_string_split("", /x*/)).toEqual([""]);
  expect(StringUtil.utf8sub("abcdef", 1, 3)).toBe("bc");
  // The dot is plain text and not a pattern, only its first occurrence is replaced, and "$&" is
  // inserted literally.
  expect(StringUtil.gsub("a.b.c", ".", "$&")).toBe("a$&b.c");
  expect(["ab", "12", "ab1"].map(StringUtil.isOnlyNumberOrCharacter)).toEqual([true, true, false]);
});

test("a value for the web backend can't contain markup or add a parameter", () => {
  // The ampersand of each entity is itself written as %26, so it can't separate parameters.
  expect(StringUtil.htmlSpecialchars(`a&b&c<i>"`)).toBe("a%26amp;b%26amp;c%26lt;i%26gt;%26quot;");
});

test("base 64 works for any text, in both directions", () => {
  expect(StringUtil.base64_encode("Man")).toBe("TWFu");
  // `btoa` alone throws on characters above 255, so this text must pass through UTF-8 bytes both
  // ways.
  const text = "火炉 & héros 🔥";
  expect(StringUtil.Utf8ArrayToStr(StringUtil.base64ToUint8Array(StringUtil.base64_encode(text)))).toBe(text);
});
