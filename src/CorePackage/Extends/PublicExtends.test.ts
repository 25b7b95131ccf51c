/*
 * Checks the functions that `PublicExtends` makes global.
 */
import { expect, test } from "vitest";
import { PublicExtends } from "./PublicExtends";

test("patch scripts can use the global functions", () => {
  PublicExtends.addExtend();
  const { next, clone, tonumber } = globalThis as any;
  // JavaScript lists integer keys before others, so "5" comes first although `a` was written
  // first.
  expect([next({}), next(null), next([0]), next({ a: 1, 5: 1 })]).toEqual([undefined, undefined, "0", "5"]);
  const source = { list: [1] };
  expect(clone(source)).toEqual(source);
  expect(clone(source).list).not.toBe(source.list);
  expect(tonumber("12")).toBe(12);
});
