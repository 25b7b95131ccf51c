import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

/** Puts all temporary folders of the tests into one, which is deleted afterwards. */
export default function setup() {
  const folder = mkdtempSync(join(tmpdir(), "tests-"));
  // Windows reads the folder from TEMP, other systems from TMPDIR.
  Object.assign(process.env, { TMPDIR: folder, TEMP: folder });
  return () => rmSync(folder, { recursive: true, force: true });
}
