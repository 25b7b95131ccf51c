/*
 * Checks the start script's help from outside, as a child process.
 */
import { spawnSync } from "node:child_process";
import { expect, test } from "vitest";

test('"npm start -- --help" lists the options and starts no game', () => {
  const args = ["--import", "tsx", "tools/start.ts", "--help"];
  // The script calls `process.exit()` after printing the options, so it needs a process of its
  // own.
  const { status, stdout } = spawnSync(process.execPath, args, { encoding: "utf8" });
  expect(status).toBe(0);
  expect(stdout).toContain("--host");
});
