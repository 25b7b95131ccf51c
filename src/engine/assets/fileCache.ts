/*
 * Stores downloads in the user folder of a mini-game app, keyed by address. `getFileCache` sets
 * the cache up on first use, unless `setFileCache` has already chosen one. A set of addresses in
 * memory, filled from the folder's file names at the start, answers `has` without touching the
 * disk.
 */
import { guarded, host } from "#host";
import { runSafely } from "../errorReporting";

export interface FileCache {
  has(address: string): boolean;
  addresses(): string[];
  read(address: string): Promise<Uint8Array>;
  write(address: string, bytes: Uint8Array): void;
  remove(address: string): void;
}

/** File functions of a mini-game app. */
interface AppFiles {
  env?: { USER_DATA_PATH: string };
  getFileSystemManager?(): {
    readdirSync(path: string): string[];
    mkdirSync(path: string, recursive: boolean): void;
    readFile(options: object): void;
    writeFile(options: object): void;
    unlink(options: object): void;
  };
}

let cache: FileCache | undefined;
/**
 * Needed because an undefined `cache` is also a valid result, which must not be looked up again.
 */
let isOpen = false;

/** Undefined if the host caches downloads itself, as browsers do. */
export function getFileCache() {
  if (!isOpen) setFileCache(miniGameFileCache(host.app as AppFiles | undefined));
  return cache;
}

export function setFileCache(next: FileCache | undefined) {
  cache = next;
  isOpen = true;
}

export function miniGameFileCache(app: AppFiles | undefined): FileCache | undefined {
  const files = app?.getFileSystemManager?.();
  if (!files || !app?.env) return undefined;
  const folder = `${app.env.USER_DATA_PATH}/downloads`;
  // "a/b.png" becomes "a=2Fb.png". This can be reversed, as `encodeURIComponent` leaves no "=" of
  // its own.
  const pathOf = (address: string) => `${folder}/${encodeURIComponent(address).replaceAll("%", "=")}`;
  const kept = new Set<string>();
  try {
    for (const name of files.readdirSync(folder)) kept.add(decodeURIComponent(name.replaceAll("=", "%")));
  } catch {
    runSafely("the folder for downloads can't be created", () => files.mkdirSync(folder, true));
  }
  // If the device is full, files are downloaded each time.
  const { readFile, writeFile, unlink } = guarded(files);
  return {
    has: (address) => kept.has(address),
    addresses: () => [...kept],
    read: (address) =>
      new Promise((resolve, reject) =>
        readFile({
          filePath: pathOf(address),
          success: ({ data }: { data: ArrayBuffer }) => resolve(new Uint8Array(data)),
          fail: reject,
        }),
      ),
    // The copy has a buffer of exactly this length, while `bytes` may be a view of a larger one.
    write: (address, bytes) =>
      writeFile({
        filePath: pathOf(address),
        data: new Uint8Array(bytes).buffer,
        // Only now, so that a failed write isn't listed.
        success: () => kept.add(address),
      }),
    remove(address) {
      kept.delete(address);
      unlink({ filePath: pathOf(address) });
    },
  };
}
