import { md5 } from "js-md5";

export function matchesHashInName(name: string, bytes: Uint8Array) {
  return /([0-9a-f]{8})\.\w+(\?.*)?$/.exec(name)?.[1] === md5(bytes).slice(0, 8);
}
