/*
 * Checks how downloads are stored on the device, with the file cache for mini-game apps, a test
 * content server and a file system in memory. `read` sends files through `DownloadManager`, and
 * the tests then look at the paths that the server was asked for and at the files left on the
 * device. Each test gets its own server, and the cache is unset afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Asset, type FileKind, getFileCache, miniGameFileCache, publish, setFileCache } from "#engine";
import { host, setHost } from "#host";
import { AssetUtil } from "../Utils/AssetUtil";
import { AssetFileCacheManager } from "./AssetFileCacheManager";
import { DownloadManager } from "./DownloadManager";
import { startContent } from "./testContentServer";

/**
 * Keeps the files in a map by their full path. Creating the folder twice throws, and so does
 * listing it before it exists.
 */
function fakeMiniGameApp() {
  const files = new Map<string, ArrayBuffer>();
  let hasFolder = false;
  const manager = {
    mkdirSync() {
      if (hasFolder) throw new Error("file already exists");
      hasFolder = true;
    },
    readdirSync(folder: string) {
      if (!hasFolder) throw new Error("no such file or directory");
      // Cuts off the folder and its slash: "usr/a" in the folder "usr" gives "a".
      return [...files.keys()].map((path) => path.slice(folder.length + 1));
    },
    readFile: ({ filePath, success }: any) => success({ data: files.get(filePath) }),
    writeFile({ filePath, data, success }: any) {
      files.set(filePath, data);
      success();
    },
    unlink: ({ filePath }: any) => void files.delete(filePath),
  };
  return { files, env: { USER_DATA_PATH: "usr" }, getFileSystemManager: () => manager };
}

let server: Awaited<ReturnType<typeof startContent>>;
beforeEach(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  server = await startContent((output) => {
    for (const name of ["new", "old"]) output.add(`${name}.txt`, `the ${name} one`);
    output.addArchive("tables.bin", { table: "rows" });
  });
});
afterEach(async () => {
  setFileCache(undefined);
  await server.close();
  vi.restoreAllMocks();
});

async function read<Kind extends FileKind>(path: string, kind: Kind) {
  let file: Asset<Kind> | null = null;
  DownloadManager.addTask({ path, kind, onDownloadComplete: (_error, asset) => (file = asset) });
  await server.advance(5, () => file !== null);
  // After a failed download `file` is still null, so this throws and the test fails.
  file!.release();
  return (file as unknown as Asset<Kind>).content;
}

test("files stored on the device aren't downloaded again, and files of earlier versions are deleted", async () => {
  const app = fakeMiniGameApp();
  setFileCache(miniGameFileCache(app));
  await read("new.txt", "text");
  await read("old.txt", "text");
  // A new cache on the same files, as after a restart: it can know them only from the device.
  setFileCache(miniGameFileCache(app));
  expect(await read("new.txt", "text")).toBe("the new one");
  expect(server.requestedPaths).toEqual(["new.txt", "old.txt"]);

  const reverseFileMd5Map = new Map([[server.nameOf("new.txt"), "new.txt"]]);
  const config = { reverseFileMd5Map, fileListMd5: "17", fontVersion: "2", isCloseCache: () => false };
  // Must come before `start`, which picks the old files at once by looking up their names in this
  // map.
  publish({ LoadingConfig: config as never });
  AssetFileCacheManager.start();
  // `isCanClear` is still false, so the timer only renews itself and both files stay.
  server.skip(2);
  expect(getFileCache()!.addresses()).toHaveLength(2);
  AssetFileCacheManager.isCanClear = true;
  // One step deletes old.txt, and the next finds nothing left and ends the run: two pauses of 0.1
  // seconds.
  server.skip(2);
  expect(getFileCache()!.addresses()).toEqual([AssetUtil.addressOf("new.txt")]);
  expect(app.files.size).toBe(1);
  publish({ LoadingConfig: undefined });
});

test("a file that was damaged during the download, or on the device, is downloaded again", async () => {
  const app = fakeMiniGameApp();
  setFileCache(miniGameFileCache(app));
  const { request } = host;
  const truncatedRequest: typeof request = async (options) => {
    // Puts the real `request` back first, so that only one download loses its first three bytes
    // and the retry succeeds.
    setHost({ ...host, request });
    const response = await request(options);
    return { ...response, body: response.body.subarray(3) };
  };
  setHost({ ...host, request: truncatedRequest });
  expect(await read("new.txt", "text")).toBe("the new one");
  for (const path of app.files.keys()) app.files.set(path, new ArrayBuffer(3));
  expect(await read("new.txt", "text")).toBe("the new one");
  // The truncated download, its retry, and one more after the stored copy was replaced by three
  // bytes.
  expect(server.requestedPaths).toEqual(["new.txt", "new.txt", "new.txt"]);
});

test("files are loaded although the device has no space to store them", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const app = fakeMiniGameApp();
  // The fake returns the same manager on each call, so the cache meets this failing method too.
  app.getFileSystemManager().writeFile = () => {
    throw new Error("full");
  };
  setFileCache(miniGameFileCache(app));
  expect(await read("new.txt", "text")).toBe("the new one");
});
