import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

/** Tests needn't delete their temporary folders. */
export default function setup() {
  const folder = mkdtempSync(join(tmpdir(), "tests-"));
  // Windows reads the folder from TEMP, other systems from TMPDIR.
  Object.assign(process.env, { TMPDIR: folder, TEMP: folder });
  return () => rmSync(folder, { recursive: true, force: true });
}
