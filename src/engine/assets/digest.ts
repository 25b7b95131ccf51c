import { md5 } from "js-md5";

/** Whether a file is what its name says: names are made from the first digits of their file's digest. */
export function matchesHashInName(name: string, bytes: Uint8Array) {
  return /([0-9a-f]{8})\.\w+(\?.*)?$/.exec(name)?.[1] === md5(bytes).slice(0, 8);
}
