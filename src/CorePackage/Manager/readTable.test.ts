/*
 * Encodes tables with MessagePack, reads them back with `readTable` and compares rows, look-ups
 * and key lists. The sample values have sizes that make MessagePack use many of its encodings,
 * because a wrong length for one of them would shift everything that is read after it.
 */
import { encode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { readTable } from "./readTable";

const numbers = [0, -1, 127, 128, -33, 300, -300, 70_000, -70_000, 2 ** 33, -(2 ** 33), 1.5];
/**
 * `repeat` rounds down: a length of 31 gives 10 Chinese characters and 21 "x". These are 51 bytes
 * in UTF-8, so counting characters instead of bytes would end the text too early.
 */
const texts = [0, 31, 32, 255, 256, 65_536].map((length) => "字".repeat(length / 3).padEnd(length, "x"));
const lists = [15, 16, 65_536].map((length) => Array.from({ length }, (_, n) => n));
const maps = [15, 16, 65_536].map((length) =>
  Object.fromEntries(Array.from({ length }, (_, n) => [`k${n}`, n])),
);
const bytes = [3, 256, 65_536].map((length) => new Uint8Array(length));

test("every row of a table with a separate list of column names is found and decoded, whatever values come before it", () => {
  const values = [...numbers, ...texts, ...lists, ...maps, ...bytes, true, new Date(0), [[{ a: [null] }]]];
  // The third cell is null in each row, and the expected rows below lack that column.
  const rows = Object.fromEntries(values.map((value, n) => [`row ${n}`, [n, value, null]]));
  const table = readTable(encode({ savekey: ["n", "value", "none"], ...rows }));
  for (const [n, value] of values.entries()) expect(table[`row ${n}`]).toEqual({ n, value });
});

test("keys can be used on a table with a separate list of column names like on any other", () => {
  const table = readTable(
    encode({ b: [1, ""], 10: [2, false], "07": [3, 0], 9: [4], savekey: ["n", "v"], 8: null }),
  );
  expect(table[10]).toEqual({ n: 2, v: false });
  expect(table[10]).toBe(table["10"]);
  expect(table["07"]).toEqual({ n: 3, v: 0 });
  expect([table[7], table[8], table.savekey, table.constructor]).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
  // JavaScript puts integer keys first, in ascending order, and then the others as they were
  // added. "07" isn't an integer key because of its leading zero. Key 8 is listed although its row
  // is null.
  expect(table.getkeys).toEqual(["8", "9", "10", "b", "07"]);
  expect([9 in table, 7 in table]).toEqual([true, false]);
});

test("tables without a separate list of column names are returned unchanged", () => {
  const rows = { 1: { id: 1, gift: [{ code: 2 }] }, none: {} };
  expect(readTable(encode(rows))).toEqual(rows);
  expect(readTable(encode([1, 2]))).toEqual([1, 2]);
});

test("a large table behaves like a small one, although its rows are decoded only when they are used", () => {
  // Four rows of 40,000 characters are well above the limits for lazy decoding, which are 10,000
  // bytes in total and 100 per row.
  const rows = Object.fromEntries(["b", 10, 9, "a"].map((key) => [key, { key, text: "x".repeat(40_000) }]));
  const table = readTable(encode(rows));
  expect(table[10]).toBe(table[10]);
  table.a = rows.a = { key: "a", text: "changed before it was read" };
  expect(Object.entries(table)).toEqual(Object.entries(rows));
});
