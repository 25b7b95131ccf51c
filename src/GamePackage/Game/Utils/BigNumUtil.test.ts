/*
 * Covers reading, arithmetic and the short form of big numbers, then the helpers of `MathUtil` for
 * display and random numbers. Results are mostly compared as text, which leaves out the fraction
 * that a `BigNum` may still carry.
 */
import { beforeAll, expect, test } from "vitest";
import { StringUtil } from "#core";
import { type BigNumLike, BigNumUtil } from "./BigNumUtil";
import { MathUtil } from "./MathUtil";

beforeAll(() => {
  // `bigToStr` takes its units from here, so they must be set before any short form is made.
  StringUtil.Desc = { common_w: "万", common_y: "亿", common_wy: "万亿" } as Texts;
});

// Units are powers of 1000: "AA" is the 27th, hence 81 zeros. Two different letters, as in "1AB",
// are no unit. Only three decimals are read, so "1.2718A" gives 1271, and reading stops at the
// first unexpected character, which makes negative texts 0.
test.each<[BigNumLike, string]>([
  ["2718281", "2718281"],
  ["1.5A", "1500"],
  ["1.2718A", "1271"],
  ["2B", "2000000"],
  ["1AA", `1${"0".repeat(81)}`],
  ["1ZZ", `1${"0".repeat(156)}`],
  ["12.345", "12"],
  [".5", "0"],
  ["007", "7"],
  ["-5", "0"],
  ["-5.5", "0"],
  ["10万", "10"],
  ["", "0"],
  [undefined, "0"],
  [12.9, "12"],
  [-3, "0"],
  [1e-7, "0"],
  [1e22, "10000000000000000000000"],
  [Number.NaN, "0"],
  [Number.POSITIVE_INFINITY, "0"],
  ["1AB", "1"],
])("the text or number %s is read as %s", (value, text) =>
  expect(String(BigNumUtil.strToBig(value))).toBe(text),
);

test.each<["BigNumAdd" | "BigNumSub" | "BigNumMul", BigNumLike, BigNumLike, string]>([
  ["BigNumAdd", "999999", 1, "1000000"],
  ["BigNumAdd", "99999999999999999999999999", "1", `1${"0".repeat(26)}`],
  ["BigNumAdd", "5", undefined, "5"],
  ["BigNumAdd", undefined, "5", "5"],
  ["BigNumSub", "1000", "1", "999"],
  ["BigNumSub", 1, 2, "0"],
  ["BigNumMul", "1.5", 2, "3"],
  ["BigNumMul", "1.5", "1.5", "2"],
  ["BigNumMul", "271828", "1000", "271828000"],
  ["BigNumMul", "5", undefined, "0"],
])("for big numbers, the result of %s with %s and %s", (operation, a, b, text) => {
  expect(BigNumUtil.ToString(BigNumUtil[operation](a, b))).toBe(text);
});

test("the fraction of a big number only affects later products", () => {
  const product = BigNumUtil.BigNumMul("1.5", "1.5");
  expect(String(BigNumUtil.BigNumMul(product, 100))).toBe("225");
  // The sum adds the whole parts and keeps only the first number's fraction: 1.5 + 1.5 is held as
  // 2.5, and ten times that is 25.
  expect(String(BigNumUtil.BigNumMul(BigNumUtil.BigNumAdd("1.5", "1.5"), 10))).toBe("25");
  expect(BigNumUtil.BigNumCompare("12.345", 12)).toBe(0);
  expect(BigNumUtil.BigNumCompare("1ZZ", 0)).toBe(1);
  expect(JSON.stringify({ product })).toBe('{"product":"2"}');
});

// Cutting two digits off "0" leaves nothing, which becomes 1. With 0 digits to drop, only the
// fraction goes.
test.each([
  ["271828", 4, "27"],
  ["999", 4, "1"],
  ["0", 2, "1"],
  ["12.5", 0, "12"],
])("the number %s without its last %s digits", (value, digits, text) => {
  expect(BigNumUtil.BitOffset(value, digits, true)).toBe(text);
  expect(String(BigNumUtil.BitOffset(value, digits))).toBe(text);
});

// 27182 of 314159 is worked out as 271 / 3141: four digits of the total, and one fewer of the part
// because it is one digit shorter. With as many digits the result may exceed 100, as for 9 of 5,
// but a longer part gives exactly 100.
test.each([
  [271, 4591, 5.9029],
  [27182, 314159, 8.6278],
  [7, 31415, 0],
  [9, 5, 180],
  [27, 5, 100],
  [1, 1_000_000, 0],
  [0, 0, 0],
])("%s of a total of %s as a percentage", (part, all, percent) =>
  expect(BigNumUtil.getPercent(part, all)).toBeCloseTo(percent, 4),
);

// Beyond the largest unit, twelve digits are cut and the unit is appended, repeatedly if needed: 1
// with 33 zeros loses twelve twice, leaving 10亿 before two units.
test.each([
  ["99999", "99999"],
  ["100000", "10万"],
  ["271828", "27.1万"],
  ["999999999", "99999.9万"],
  ["1000000000", "10亿"],
  ["2718281828", "27.1亿"],
  ["10000000000000", "10万亿"],
  ["27182818284590", "27.1万亿"],
  [`27${"0".repeat(16)}`, "27万万亿"],
  [`1${"0".repeat(33)}`, "10亿万亿万亿"],
])("the short form of the amount %s", (amount, text) =>
  expect(BigNumUtil.bigStrToChinese(amount)).toBe(text),
);

test("amounts on screens are rounded down, and large ones are written in the short form", () => {
  expect([9999.5, 27182.8, "9999.5", 271828].map((amount) => MathUtil.toShortBigStr(amount))).toEqual([
    "9999.5",
    "27182",
    "9999",
    "27.1万",
  ]);
  expect(["9999", 271828, "12.7"].map(MathUtil.toMoneyStr)).toEqual(["9999", "27.1万", "12"]);
  // Rounds down rather than towards zero, so -1.5 becomes -2. What isn't a number becomes 0.
  expect([3.9, -1.5, "abc", undefined].map(MathUtil.tointeger)).toEqual([3, -2, 0, 0]);
});

test("random numbers include both bounds and never exceed them", () => {
  // With 500 draws, missing one of at most five values is practically impossible. A single
  // argument is the upper bound, with 1 as the lower.
  const drawn = (...range: [number, number?]) =>
    [...new Set(Array.from({ length: 500 }, () => MathUtil.random(...range)))].sort();
  expect(drawn(5)).toEqual([1, 2, 3, 4, 5]);
  expect(drawn(0, 2)).toEqual([0, 1, 2]);
  expect(drawn(1, 1)).toEqual([1]);
});
