import { existsSync, mkdirSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";

/** A client or another build may read the file at any time, so it appears whole or not at all. */
export function writeWhole(file: string, bytes: Uint8Array | string) {
  if (!existsSync(dirname(file))) mkdirSync(dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}.draft`;
  writeFileSync(draft, bytes);
  renameSync(draft, file);
}
