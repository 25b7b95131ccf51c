import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

/** What the tests write into temporary folders lies in one, which goes with them. */
export default function setup() {
  const folder = mkdtempSync(join(tmpdir(), "tests-"));
  // Windows knows it by the other name.
  Object.assign(process.env, { TMPDIR: folder, TEMP: folder });
  return () => rmSync(folder, { recursive: true, force: true });
}
