import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { StartupError } from "../sandbox/servers";
import { renewClient } from "./buildClient";

/** A build that finds a mistake. */
vi.mock("./packageBinary", () => ({ program: () => [process.execPath, "--eval=process.exit(1)"] }));

test("after a mistake in the code nothing starts, unless there is a client from before, which the start names", async () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), "client-"));
  await expect(renewClient(folder)).rejects.toThrow(StartupError);
  expect(log).not.toHaveBeenCalled();
  writeFileSync(join(folder, "index.html"), "as it was");
  await renewClient(folder);
  expect(log.mock.calls.flat().join()).toContain("last version");
});
