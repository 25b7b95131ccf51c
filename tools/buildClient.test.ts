import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { StartupError } from "../sandbox/servers";
import { renewClient } from "./buildClient";

vi.mock("./npmProgram", () => ({ npmProgram: () => [process.execPath, "--eval=process.exit(1)"] }));

test("if the build fails, the start fails too, unless there is an earlier client: then a message says that it is used", async () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), "client-"));
  await expect(renewClient(folder)).rejects.toThrow(StartupError);
  expect(log).not.toHaveBeenCalled();
  writeFileSync(join(folder, "index.html"), "as it was");
  await renewClient(folder);
  expect(log.mock.calls.flat().join()).toContain("last version");
});
