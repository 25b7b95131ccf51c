import { createHash } from "node:crypto";
import { mkdir, readFile, rename, writeFile } from "node:fs/promises";
import { join } from "node:path";

/** Results that cost time, kept in a folder under the hash of what they were made from. */
export class Cache {
  constructor(private readonly folder: string) {}

  async get(key: string): Promise<Uint8Array | undefined> {
    return readFile(join(this.folder, key)).catch(() => undefined);
  }

  async set(key: string, bytes: Uint8Array | string) {
    await mkdir(this.folder, { recursive: true });
    const draft = join(this.folder, `${key}.${process.pid}.draft`);
    await writeFile(draft, bytes);
    await rename(draft, join(this.folder, key)); // another build may read it at any time
  }
}

export function hashOf(...parts: (string | Uint8Array)[]) {
  const hash = createHash("sha1");
  for (const part of parts) hash.update(part).update("\0");
  return hash.digest("hex");
}
