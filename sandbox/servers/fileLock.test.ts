/*
 * Checks that `tryLock` takes over a lock whose holder has ended but is still in the process list,
 * by making such a process on purpose.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, readFileSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { lockFileOf, tryLock } from "./fileLock";

test.runIf(process.platform === "linux")(
  "a process that has ended holds no lock, even if the system still lists it, as in some containers",
  async () => {
    const file = join(mkdtempSync(join(tmpdir(), "lock-")), "state.json");
    // The second "sleep" takes the place of the shell, and never asks what has become of the first.
    const parent = spawn("sh", ["-c", "sleep 60 & echo $!; exec sleep 60"]);
    const valuesOf = (pid?: number) => readFileSync(`/proc/${pid}/stat`, "utf8").split(" ");
    const waitFor = (check: () => void) => vi.waitFor(check, { timeout: 10_000 });
    try {
      const pid = Number(await once(parent.stdout, "data"));
      // Killed earlier, the first "sleep" could still be cleared away by the shell.
      await waitFor(() => expect(valuesOf(parent.pid)[1]).toBe("(sleep)"));
      process.kill(pid);
      await waitFor(() => expect(valuesOf(pid)[2]).toBe("Z"));
      // Process id and start time both match the listed process, so only its state "Z" can show
      // that the lock is stale.
      writeFileSync(lockFileOf(file), `${pid} ${valuesOf(pid)[21]}`);
      expect(tryLock(file)).toBeDefined();
    } finally {
      parent.kill();
    }
  },
);
