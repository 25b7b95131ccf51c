import { md5 } from "js-md5";

/** Undefined for files that the sandbox lists before they are drawn: they keep their own name until then. */
export const hashInName = (name: string) => /(?:^|\/)([0-9a-f]{8})\.\w+(?:\?.*)?$/.exec(name)?.[1];

export const matchesHashInName = (name: string, bytes: Uint8Array) =>
  hashInName(name) === md5(bytes).slice(0, 8);
