import { createHash } from "node:crypto";
import { readdirSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { join } from "node:path";
import { DAY_MS } from "../../sandbox/servers/core/time";
import { isDiskFull, writeAtomically } from "./writeAtomically";

/** After the last use of a result. */
const KEPT_MS = 5 * DAY_MS;

/** For results of slow work, such as drawn pictures. Each is a file named after the hash of the work's input. */
export class Cache {
  constructor(private readonly folder: string) {}

  get(key: string): Uint8Array | undefined {
    const file = join(this.folder, key);
    const age = ageOf(file);
    if (age === Number.POSITIVE_INFINITY) return undefined;
    try {
      if (age > DAY_MS) utimesSync(file, new Date(), new Date());
      return readFileSync(file);
    } catch {
      return undefined; // Another build has just deleted the file.
    }
  }

  set(key: string, bytes: Uint8Array | string) {
    try {
      writeAtomically(join(this.folder, key), bytes);
    } catch (error) {
      if (!isDiskFull(error)) throw error;
    }
  }

  clean() {
    if (ageOf(join(this.folder, "cleaned")) < DAY_MS) return;
    this.set("cleaned", "");
    for (const name of readdirSync(this.folder)) {
      const file = join(this.folder, name);
      if (ageOf(file) > KEPT_MS) rmSync(file, { force: true });
    }
  }
}

/** Milliseconds since the last use, with a precision of a day. */
function ageOf(file: string) {
  const stats = statSync(file, { throwIfNoEntry: false });
  return stats ? Date.now() - stats.mtimeMs : Number.POSITIVE_INFINITY;
}

export function hashOf(...parts: (string | Uint8Array)[]) {
  const hash = createHash("sha1");
  for (const part of parts) hash.update(part).update("\0");
  return hash.digest("hex");
}
