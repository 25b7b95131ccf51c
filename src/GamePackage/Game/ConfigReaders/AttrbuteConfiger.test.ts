/*
 * Checks how attribute values become text, and how attributes are sorted, added up and matched to
 * training levels. The tables are small made-up ones with one attribute for each way of storing a
 * number, so each expected text can be worked out by hand from the row above it.
 */
import { beforeEach, expect, test } from "vitest";
import { StringUtil } from "#core";
import { useTables } from "../../Configs/testTables";
import { AttrbuteConfiger } from "./AttrbuteConfiger";

/**
 * Each id equals its attribute's `numType`; `unknown` has no row at all.
 */
const [amount, share, factor, minutes, milliseconds] = [1, 2, 3, 4, 5];
const unknown = 6;

beforeEach(() => {
  const Desc = { common_w: "万", common_y: "亿", common_minuteFull: "分钟", common_secondFull: "秒钟" };
  // `StringUtil` has its own reference to the texts, so they are set there as well as in the
  // tables.
  StringUtil.Desc = Desc as Texts;
  useTables({
    Desc,
    t_AttEnum: {
      [amount]: { name: "攻击", numType: 1, sort: 3 },
      [share]: { name: "暴击率", numType: 2, decimal: 2, sort: 1 },
      [factor]: { numType: 3, decimal: 1, sort: 3 },
      [minutes]: { numType: 4, decimal: 1 },
      [milliseconds]: { numType: 5 },
    },
    t_Attribute: {
      [amount]: [
        { minLevel: 1, maxLevel: 50 },
        { minLevel: 51, maxLevel: 100 },
      ],
    },
  });
});

// Many cases sit at the limits between exact and short form. The share 99,999 is still divided by
// 100, while 100,000 loses two digits and becomes 1000. Short forms are cut, not rounded: 234,567
// minutes become 23.4万.
test.each([
  [amount, 9999, "9999"],
  [amount, 10000.5, "10000"],
  [amount, "9876543", "987.6万"],
  [share, 5, "0.05%"],
  [share, 99_999, "999.99%"],
  [share, 100_000, "1000%"],
  [share, "50000000", "50万%"],
  [factor, 24_680, "2.47"],
  [factor, 10_000_001, "1000"],
  [factor, 1e10, "100万"],
  [minutes, 10_001, "10001分钟"],
  [minutes, 234_567, "23.4万分钟"],
  [milliseconds, 250, "0.25秒钟"],
  [milliseconds, 1999, "1秒钟"],
  [milliseconds, 12_000, "12秒钟"],
  [unknown, 1, ""],
])("attribute %d with the value %s is shown as %s", (attribute, value, text) => {
  expect(AttrbuteConfiger.getAttrShowStr(attribute, value)).toBe(text);
});

// Only small values follow `decimal`: the share 1500 gets two decimals, but 100,000 has the same
// text as in the test above.
test.each([
  [amount, 12.6, "13"],
  [share, 1500, "15.00%"],
  [share, 100_000, "1000%"],
  [factor, 14_500, "1.4"], // 1.45 is stored as a slightly smaller floating-point number, so it is rounded down
  [minutes, 30, "30.0分钟"],
  [milliseconds, 250.4, "0.25秒钟"],
  [milliseconds, 2999, "2秒钟"],
])(
  "attribute %d with the value %d and its own number of decimals is shown as %s",
  (attribute, value, text) => {
    expect(AttrbuteConfiger.getAttrShowStr2(attribute, value)).toBe(text);
  },
);

// `unknown` counts as order 0 and comes first; `amount` and `factor` share order 3 and keep their
// input order.
test("attributes are sorted by their order in the table, equal ones stay as they were", () => {
  const values = [amount, factor, share, unknown].map((id) => ({ id, value: id * 10 }));
  expect(AttrbuteConfiger.sort(values).map(({ id }) => id)).toEqual([unknown, share, amount, factor]);
});

// The values are 1, 2 and 3, so the two amounts make 4, at the place of the first one.
test("several values of one attribute are added up", () => {
  const values = [amount, share, amount].map((id, index) => ({ id, value: index + 1 }));
  expect(AttrbuteConfiger.sum(values)).toEqual([
    { id: amount, value: 4 },
    { id: share, value: 2 },
  ]);
});

// Level 51 opens the second range. The last range ends at 100, so training is complete at 101,
// which has no row.
test("an attribute's training level is in exactly one row's level range, or above the last one", () => {
  expect(AttrbuteConfiger.getConfigByIdAndLv(amount, 51)?.maxLevel).toBe(100);
  expect(AttrbuteConfiger.getConfigByIdAndLv(amount, 101)).toBeUndefined();
  expect(AttrbuteConfiger.getMaxLvById(amount)).toBe(101);
});
