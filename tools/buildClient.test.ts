/*
 * Makes builds fail on purpose and checks what is left behind. The first test runs `renewClient`
 * with a build program that only fails; the second runs Vite itself on a tiny project, with
 * `packedCode` and a plugin that blocks writing.
 */
import { existsSync, mkdirSync, mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build, type Plugin } from "vite";
import { expect, test, vi } from "vitest";
import { StartupError } from "../sandbox/servers";
import { packedCode } from "../vite.config";
import { renewClient } from "./buildClient";

// Vitest moves this above the imports, so `renewClient` starts Node with code that ends at once
// with status 1.
vi.mock("./npmProgram", () => ({ npmProgram: () => [process.execPath, "--eval=process.exit(1)"] }));

test("if the build fails, the start fails too, unless there is an earlier client: then a message says that it is used", async () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), "client-"));
  await expect(renewClient(folder)).rejects.toThrow(StartupError);
  expect(log).not.toHaveBeenCalled();
  // The page's existence alone makes this an earlier client; its text doesn't matter.
  writeFileSync(join(folder, "index.html"), "as it was");
  await renewClient(folder);
  expect(log.mock.calls.flat().join()).toContain("last version");
});

test("a build that fails while it saves the scripts leaves no page, so the next start repeats it", async () => {
  const root = mkdtempSync(join(tmpdir(), "client-"));
  writeFileSync(join(root, "index.html"), '<script type="module" src="./main.js"></script>');
  writeFileSync(join(root, "main.js"), "console.log(1)");
  const hasPage = () => existsSync(join(root, "dist", "index.html"));
  // Folders with the names of the compressed scripts make writing fail, as a full disk would.
  const fullDisk: Plugin = {
    name: "full-disk",
    writeBundle: {
      order: "pre",
      sequential: true,
      handler({ dir = "" }, bundle) {
        // Vite has emptied `dist` before this build, so the first build's files don't get in the
        // way of these folders.
        for (const file of Object.keys(bundle)) mkdirSync(join(dir, `${file}.br`));
      },
    },
  };
  const buildWith = (...plugins: Plugin[]) =>
    build({ root, configFile: false, logLevel: "silent", plugins: [...plugins, packedCode()] });
  // Without this successful build, a missing page later would prove nothing.
  await buildWith();
  expect(hasPage()).toBe(true);
  await expect(buildWith(fullDisk)).rejects.toThrow("EISDIR");
  expect(hasPage()).toBe(false);
});
