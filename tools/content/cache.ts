import { createHash } from "node:crypto";
import { readdirSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { join } from "node:path";
import { DAY_MS } from "../../sandbox/servers/core/time";
import { isDiskFull, writeAtomically } from "./writeAtomically";

/** How long a result stays after a build has last asked for it. */
const KEPT = 5 * DAY_MS;

/** Results that cost time, kept in a folder under the hash of what they were made from. */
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
      return undefined; // another build has dropped it just now
    }
  }

  /** What finds no room is made anew next time. */
  set(key: string, bytes: Uint8Array | string) {
    try {
      writeAtomically(join(this.folder, key), bytes);
    } catch (error) {
      if (!isDiskFull(error)) throw error;
    }
  }

  /** Drops what no build has used for some days; looks once a day. */
  clean() {
    if (ageOf(join(this.folder, "cleaned")) < DAY_MS) return;
    this.set("cleaned", "");
    for (const name of readdirSync(this.folder)) {
      const file = join(this.folder, name);
      if (ageOf(file) > KEPT) rmSync(file, { force: true });
    }
  }
}

/** In milliseconds since the last use, to a day; what isn't there is infinitely old. */
function ageOf(file: string) {
  const stats = statSync(file, { throwIfNoEntry: false });
  return stats ? Date.now() - stats.mtimeMs : Number.POSITIVE_INFINITY;
}

export function hashOf(...parts: (string | Uint8Array)[]) {
  const hash = createHash("sha1");
  for (const part of parts) hash.update(part).update("\0");
  return hash.digest("hex");
}
