/*
 * Checks that only a file name of exactly eight hex digits before its extension yields a hash,
 * query or not.
 */
import { expect, test } from "vitest";
import { hashInName } from "./matchesHashInName";

test.each([
  ["https://host/GameAssets/168/685e8c51.webp", "685e8c51"],
  ["1a2/a2d9f3bc.json?2", "a2d9f3bc"],
  ["later/webp/icon/item/piece20101.png", undefined],
  ["later/plain/uikit_ver/login_0.png", undefined],
])("the hash in %s is %s", (name, hash) => expect(hashInName(name)).toBe(hash));
