import { createHash } from "node:crypto";
import { mkdir, readdir, readFile, rename, rm, stat, utimes, writeFile } from "node:fs/promises";
import { join } from "node:path";

const DAY = 24 * 3600 * 1000;
/** How long a result stays after a build has last asked for it. */
const KEPT = 5 * DAY;

/** Results that cost time, kept in a folder under the hash of what they were made from. */
export class Cache {
  constructor(private readonly folder: string) {}

  async get(key: string): Promise<Uint8Array | undefined> {
    const file = join(this.folder, key);
    const bytes = await readFile(file).catch(() => undefined);
    if (bytes) await touch(file);
    return bytes;
  }

  async set(key: string, bytes: Uint8Array | string) {
    await mkdir(this.folder, { recursive: true });
    const draft = join(this.folder, `${key}.${process.pid}.draft`);
    await writeFile(draft, bytes);
    await rename(draft, join(this.folder, key)); // another build may read it at any time
  }

  /** Drops what no build has used for some days; looks once a day. */
  async clean() {
    const mark = join(this.folder, "cleaned");
    if ((await ageOf(mark)) < DAY) return;
    await this.set("cleaned", "");
    for (const name of await readdir(this.folder)) {
      const file = join(this.folder, name);
      if ((await ageOf(file)) > KEPT) await rm(file, { force: true });
    }
  }
}

/** In milliseconds since the last use; what isn't there is infinitely old. */
async function ageOf(file: string) {
  const stats = await stat(file).catch(() => undefined);
  return stats ? Date.now() - stats.mtimeMs : Number.POSITIVE_INFINITY;
}

async function touch(file: string) {
  const now = new Date();
  await utimes(file, now, now).catch(() => {}); // another build may have dropped it
}

export function hashOf(...parts: (string | Uint8Array)[]) {
  const hash = createHash("sha1");
  for (const part of parts) hash.update(part).update("\0");
  return hash.digest("hex");
}
