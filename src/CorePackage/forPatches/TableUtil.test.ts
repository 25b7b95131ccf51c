/*
 * Pins down the behaviour of `TableUtil` that its names don't reveal, such as the reversed meaning
 * of `asc`, loose equality, and objects with numeric keys that are used as lists. The expected
 * values are meant as a contract: a change that breaks one also changes results for callers. Most
 * tests work on small literals, and several rely on methods working in place.
 */
import { expect, test } from "vitest";
import { Node } from "#engine";
import { TableUtil } from "./TableUtil";

const scores = (list: { score?: unknown }[]) => list.map(({ score }) => score);

test("sortByMap sorts in descending order with `asc`, treats a missing value as 0, and compares numbers with their texts", () => {
  // "10" must come before 7, which holds only if they are compared as numbers; as texts, "10"
  // would be smaller.
  const list = [{ score: 5 }, {}, { score: "10" }, { score: 7 }, { score: -1 }];
  expect(scores(TableUtil.sortByMap(list, [{ key: "score", asc: true }]))).toEqual([
    "10",
    7,
    5,
    undefined,
    -1,
  ]);
  expect(scores(TableUtil.sortByMap(list, [{ key: "score" }]))).toEqual([-1, undefined, 5, 7, "10"]);
});

test("sortByMap uses later keys for equal values, also with a path as key", () => {
  const list = [
    { id: 1, star: 2, data: { lv: 3 } },
    { id: 2, star: 3, data: { lv: 1 } },
    { id: 3, star: 2, data: { lv: 9 } },
    { id: 4, star: 2 },
  ];
  const keys = [
    { key: "star", asc: true },
    { key: "data.lv", asc: true, level: true },
  ];
  // Item 2 leads with 3 stars. Among those with 2 stars, the levels 9, 3 and a missing one, which
  // counts as 0, give the order 3, 1, 4.
  expect(TableUtil.sortByMap(list, keys).map(({ id }) => id)).toEqual([2, 3, 1, 4]);
});

test("sortByMap keeps the first key of a table with numbers as keys, and a cache name reuses the sort keys of its first call", () => {
  const fromOne = { 1: { lv: 1 }, 2: { lv: 3 }, 3: { lv: 2 } };
  // Without a key 0 the sorted values are written to 1, 2 and 3.
  expect(TableUtil.sortByMap(fromOne, [{ key: "lv" }], "byLevel")).toEqual({
    1: { lv: 1 },
    2: { lv: 2 },
    3: { lv: 3 },
  });
  const fromZero = { 0: { lv: 1 }, 1: { lv: 2 } };
  expect(TableUtil.sortByMap(fromZero, [{ key: "lv", asc: true }])).toEqual({ 0: { lv: 2 }, 1: { lv: 1 } });
  // "byLevel" already stands for the ascending order of the call above, so `asc: true` has no
  // effect here.
  expect(TableUtil.sortByMap([{ lv: 2 }, { lv: 1 }], [{ key: "lv", asc: true }], "byLevel")).toEqual([
    { lv: 1 },
    { lv: 2 },
  ]);
});

test("sort with a predicate keeps the order of equal values", () => {
  const list = [..."bcaBCA"];
  TableUtil.sort(list, (a, b) => a.toLowerCase() < b.toLowerCase());
  // "a" stands before "A" because it also did so in the source; the same holds for the other
  // letters.
  expect(list.join("")).toBe("aAbBcC");
  expect(TableUtil.sort([3, 1, 2])).toEqual([1, 2, 3]);
});

/**
 * Has a method on its prototype, which a copy through JSON would lose.
 */
class Item {
  constructor(public data: { marks: number[] }) {}
  first() {
    return this.data.marks[0];
  }
}

test("a deep copy is independent, keeps the methods of its source, and shares nodes", () => {
  const node = new Node();
  // Not a node itself, but it holds one, and the copy must share it too.
  const widget = { node };
  const source = {
    item: new Item({ marks: [1] }),
    byId: new Map([[7, { lv: 1 }]]),
    scene: node,
    widget,
    none: null,
  };
  const copy = TableUtil.DeepCopy(source);
  // Changes nested values of the copy, to show that nothing below the top level is shared with the
  // source either.
  copy.item.data.marks[0] = 2;
  copy.byId.get(7)!.lv = 2;
  expect([source.item.first(), copy.item.first(), source.byId.get(7)!.lv]).toEqual([1, 2, 1]);
  expect(copy.scene).toBe(node);
  expect(copy.widget).toBe(widget);
  expect(copy.none).toBeNull();
});

test("copyProxyObject returns written values unless they are empty, and never changes its source", () => {
  const source = { hp: 5, name: "wolf" };
  const overlay = TableUtil.copyProxyObject(source);
  overlay.hp = 7;
  expect([overlay.hp, overlay.name]).toEqual([7, "wolf"]);
  // 0 counts as empty, so reading falls back to the 5 of the source.
  overlay.hp = 0;
  expect(overlay.hp).toBe(5);
  expect(source).toEqual({ hp: 5, name: "wolf" });
});

test("values can be inserted and removed at positions, without leaving gaps", () => {
  const list: unknown[] = ["a"];
  // 0 and "" are real values here; only undefined selects the form without a position.
  TableUtil.insert(list, 0, 0);
  TableUtil.insert(list, 1, "");
  TableUtil.insert(list, "end");
  expect(list).toEqual([0, "", "a", "end"]);
  expect(TableUtil.remove(list)).toBe("end");

  // Moving up stops at the gap: "b" fills key 3, and "d" stays at 4.
  expect(TableUtil.insertNumTable({ 1: "a", 2: "b", 4: "d" }, 1, "new")).toEqual({
    1: "new",
    2: "a",
    3: "b",
    4: "d",
  });
  // Without a position, the value goes to key 2, the first free one.
  expect(TableUtil.insertNumTable({ 1: "a", 3: "c" }, "new")).toEqual({ 1: "a", 2: "new", 3: "c" });
  expect(TableUtil.removeNumTable({ 1: "a", 2: "b", 3: "c" }, 2)).toEqual({ 1: "a", 2: "c" });
  expect(TableUtil.removeNumTable({ 1: "a", 2: "b" })).toEqual({ 1: "a" });
  // Key 0 isn't part of a table that starts at 1, so nothing is removed.
  expect(TableUtil.removeNumTable({ 0: "a" })).toEqual({ 0: "a" });

  const table = { 1: "a" };
  // One entry and a first key of 1 give 2 as the next key.
  TableUtil.push(table, "b");
  expect(table).toEqual({ 1: "a", 2: "b" });
  expect(TableUtil.changeToTable({ x: "a", y: "b" })).toEqual({ 1: "a", 2: "b" });
});

test("searching treats numbers and their texts as equal", () => {
  expect(TableUtil.indexof({ a: 1, b: "2" }, 2)).toBe("b");
  expect(TableUtil.indexof([1], 2)).toBe(-1);
  expect(TableUtil.Exist(undefined, 1)).toBe(false);
  // The key is what counts, even though its value is 0.
  expect(TableUtil.kIn({ 5: 0 }, 5)).toBe(true);
});

test("a random order contains each value once", () => {
  const list = Array.from({ length: 50 }, (_, index) => index);
  const mixed = TableUtil.randomSortArray(list);
  // Could fail by chance only if all 50 values were drawn in their old order.
  expect(mixed).not.toEqual(list);
  // Sorts a copy, as `sort` works in place.
  expect(TableUtil.sort([...mixed])).toEqual(list);
});

test("getReward adds up rewards of the same kind", () => {
  const gold = (amount: number) => ({ type: 2, code: 1, amount });
  const sword = { type: 3, code: 1, amount: 1 };
  // The gold adds up to 10 + 5 = 15 and is doubled to 30. The sword has the same code but another
  // type, so it stays separate.
  expect(TableUtil.getReward([[gold(10), sword], [gold(5)]], 2)).toEqual([gold(30), { ...sword, amount: 2 }]);
  // A multiplier of 0 counts as 1.
  expect(TableUtil.getReward([[gold(10)]], 0)).toEqual([gold(10)]);
});

test("sortArrayByCondition sorts in ascending order with `asc`, keeps the order of equal rows, and quickSort can sort only a range", () => {
  // Each text gives a name and a level: "b1" becomes name "b" with level 1.
  const rows = () => ["b1", "a1", "c2", "d0", "e2"].map(([name, level]) => ({ name, level: Number(level) }));
  const names = (list: { name: string }[]) => list.map(({ name }) => name).join("");
  const [up, down, part] = [rows(), rows(), rows()];
  TableUtil.sortArrayByCondition(up, [{ key: "level", asc: true }]);
  TableUtil.insertSort(down, [{ key: "level" }, { key: "name", asc: true }]);
  // Only positions 1 to 3 are sorted: a1, c2, d0 become d0, a1, c2, while b and e stay in place.
  // The 5 is a length that the method doesn't use.
  TableUtil.quickSort(part, 5, 1, 3, [{ key: "level", asc: true }]);
  expect([up, down, part].map(names)).toEqual(["dbace", "ceabd", "bdace"]);
});
