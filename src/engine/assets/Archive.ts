/*
 * Lists the entries of a zip file at once, but unpacks one only when it is read.
 */
import { strFromU8, unzipSync } from "fflate";

export class Archive {
  readonly names: string[] = [];

  /** Throws if the bytes aren't a zip file. */
  constructor(private readonly bytes: Uint8Array) {
    unzipSync(bytes, {
      filter: ({ name }) => {
        this.names.push(name);
        return false;
      },
    });
  }

  read(name: string): Uint8Array | undefined {
    if (!this.names.includes(name)) return undefined;
    // Nothing is kept: each call unpacks the entry again.
    return unzipSync(this.bytes, { filter: (entry) => entry.name === name })[name];
  }

  readText(name: string) {
    const bytes = this.read(name);
    return bytes && strFromU8(bytes);
  }
}
