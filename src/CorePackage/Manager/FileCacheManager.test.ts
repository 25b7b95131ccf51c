/*
 * Checks under which key a value is stored, how it becomes text and is read back, and what happens
 * when a value is missing or storing fails. Each test starts with an empty store and no player, so
 * "key" ends up as "rq4_0_key", which the tables write and read directly.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { memoryStore, setStorage, storage } from "#host";
import { FileCacheManager } from "./FileCacheManager";

beforeEach(() => {
  setStorage(memoryStore());
  // The player is a static field, so it would otherwise stay set and change the prefix in the
  // following tests.
  FileCacheManager.userid = undefined;
});

test("before login values belong to the device, afterwards each player has their own", () => {
  FileCacheManager.setStringForKey("day", "monday");
  FileCacheManager.userid = 1007;
  expect(FileCacheManager.getStringForKey("day", "none")).toBe("none");
  expect(FileCacheManager.getStringForKey("day", "none", true)).toBe("monday");
  FileCacheManager.setStringForKey("day", "tuesday");
  expect(storage.getItem("rq4_1007_day")).toBe("tuesday");
  FileCacheManager.setStringForKey("game_setting", "{}", true, true);
  expect(storage.getItem("game_setting")).toBe("{}");
  FileCacheManager.deleteValueForKey("rq4_1007_day");
  expect(FileCacheManager.getStringForKey("day", "none")).toBe("none");
});

// Whole numbers are rounded down, not towards zero, so -0.5 becomes -1.
test.each([
  ["setIntForKey", 7.9, "7"],
  ["setIntForKey", -0.5, "-1"],
  ["setFloatForKey", 0.25, "0.25"],
  ["setBoolForKey", false, "false"],
] as const)("%s stores %s as %s", (setter, value, text) => {
  FileCacheManager[setter]("key", value as never);
  expect(storage.getItem("rq4_0_key")).toBe(text);
});

// For booleans, text other than "true" counts as false even if the default is true, but empty text
// gives the default.
test.each([
  ["getIntForKey", "12 apples", 5, 12],
  ["getIntForKey", "3.9", 5, 3],
  ["getIntForKey", "apples", 5, 5],
  ["getIntForKey", null, 5, 5],
  ["getFloatForKey", "0.25", 5, 0.25],
  ["getFloatForKey", null, 5, 5],
  ["getBoolForKey", "true", false, true],
  ["getBoolForKey", "TRUE", true, false],
  ["getBoolForKey", "1", true, false],
  ["getBoolForKey", "", true, true],
  ["getStringForKey", "", "default", "default"],
] as const)("%s reads %j, default %s, as %s", (getter, text, fallback, value) => {
  if (text !== null) storage.setItem("rq4_0_key", text);
  expect(FileCacheManager[getter]("key", fallback as never)).toBe(value);
});

test("a missing value or a full storage loses only that value", () => {
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  // Math.floor turns undefined into NaN, whose type is still number, so only the separate NaN
  // check rejects it.
  FileCacheManager.setIntForKey("key", undefined as never);
  FileCacheManager.setStringForKey("key", undefined as never);
  expect(storage.getItem("rq4_0_key")).toBeNull();
  expect(log).toHaveBeenCalledTimes(2);
  setStorage({
    ...memoryStore(),
    setItem() {
      throw new Error("quota");
    },
  });
  FileCacheManager.setIntForKey("key", 1);
  expect(error).toHaveBeenCalledOnce();
  log.mockRestore();
  error.mockRestore();
});
