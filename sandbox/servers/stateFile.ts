import {
  chownSync,
  copyFileSync,
  existsSync,
  lstatSync,
  readFileSync,
  readlinkSync,
  renameSync,
  rmSync,
  statSync,
} from "node:fs";
import { link, open, rename, rm, writeFile } from "node:fs/promises";
import { dirname, resolve } from "node:path";
import { withStateFile } from "./StartupError";
import { parseState, type WorldState } from "./stateFormat";

const BYTES_PER_WRITE = 1_000_000;

const previousOf = (file: string) => `${file}.previous`;

/**
 * If the file is damaged, the save before it is used. Without an intact one, only the damaged records are left out, or
 * the world is `fresh` if the damage is elsewhere. The damaged file is kept under another name.
 */
export function loadState(file: string, fresh: WorldState): WorldState {
  const read = (name: string) =>
    parseState(
      withStateFile(file, () => readFileSync(name, "utf8")),
      fresh,
    );
  const last = read(file);
  if (last.state && last.faults.length === 0) return last.state;
  const previous = existsSync(previousOf(file)) ? read(previousOf(file)) : undefined;
  const saved = previous?.faults.length === 0 ? previous.state : undefined;
  const copy = freeName(file);
  withStateFile(file, () => {
    copyFileSync(file, copy);
    if (saved) renameSync(previousOf(file), file);
    else if (!last.state) rmSync(file);
  });
  const outcome = saved
    ? "The world goes on as it was saved before that."
    : last.state
      ? "These records were removed."
      : "A new world starts.";
  console.error(`${file} is damaged: ${last.faults.join(", ")}. ${outcome} ${copy} is the damaged file.`);
  return saved ?? last.state ?? fresh;
}

function freeName(file: string) {
  let name = `${file}.broken`;
  for (let count = 2; existsSync(name); count++) name = `${file}.broken${count}`;
  return name;
}

/** An interruption never leaves half a file: the new one is renamed only when it is on the disk. */
export async function replaceStateFile(file: string, parts: Uint8Array[]) {
  const next = `${file}.new`;
  try {
    const handle = await open(next, "w", 0o600);
    try {
      await writeFile(handle, inBlocks(parts));
      await handle.sync();
    } finally {
      await handle.close();
    }
    keepOwner(file, next);
    await rm(previousOf(file), { force: true });
    // Fails at the first save, and on disks without hard links, where only one save is kept.
    await link(file, previousOf(file)).catch(() => {});
    await rename(next, file);
    await syncFolder(dirname(file));
  } catch (error) {
    await rm(next, { force: true });
    throw error;
  }
}

/** Otherwise a power cut could bring the previous save back. Not all systems can do it. */
async function syncFolder(path: string) {
  const folder = await open(path).catch(() => undefined);
  await folder?.sync().catch(() => {});
  await folder?.close();
}

function* inBlocks(parts: Uint8Array[]) {
  let block: Uint8Array[] = [];
  let size = 0;
  for (const part of parts) {
    block.push(part);
    size += part.length;
    if (size < BYTES_PER_WRITE) continue;
    yield Buffer.concat(block);
    block = [];
    size = 0;
  }
  yield Buffer.concat(block);
}

/** So that the file's user can still open it after the sandbox has run as root. */
function keepOwner(file: string, next: string) {
  const old = statSync(file, { throwIfNoEntry: false });
  if (old && process.getuid?.() === 0) chownSync(next, old.uid, old.gid);
}

export function withoutLinks(file: string): string {
  const isLink = lstatSync(file, { throwIfNoEntry: false })?.isSymbolicLink();
  return isLink ? withoutLinks(resolve(dirname(file), readlinkSync(file))) : file;
}
