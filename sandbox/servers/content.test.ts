/*
 * Checks that `keepFiles` survives a failing `utimesSync`, using a temporary content folder with
 * one listed file.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { strToU8, zipSync } from "fflate";
import { expect, test, vi } from "vitest";
import { Content } from "./content";

// Simulated, since tests may run as root, which may change every file.
vi.mock("node:fs", async (load) => ({
  ...(await load<object>()),
  utimesSync() {
    throw new Error("EPERM: operation not permitted");
  },
}));

test("content files that another user owns don't end the servers when they are marked as used", () => {
  const folder = mkdtempSync(join(tmpdir(), "content-"));
  for (const name of ["lists", "GameAssets"]) mkdirSync(join(folder, name));
  writeFileSync(join(folder, "GameAssets", "a.txt"), "a");
  // Path in the game, then name on the disk. The list must name a file, or `keepFiles` would never
  // reach the failing call.
  const list = zipSync({ "server_res_list.txt": strToU8("a.txt,a.txt") });
  writeFileSync(join(folder, "lists", "server_res_list.bin"), list);
  expect(() => new Content(folder).keepFiles()).not.toThrow();
});
