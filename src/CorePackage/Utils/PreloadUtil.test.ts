/*
 * Checks preloading and recording with spies in place of the download queue and the table. Both
 * tests work on the static state of `PreloadUtil`: the second one still gets no downloads, though
 * the first has left `isOpen` true, because a running recording makes `loadPreloadAssetByLevel`
 * return early.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ConfigManager } from "../Manager/ConfigManager";
import { DownloadManager } from "../Manager/DownloadManager";
import { PreloadUtil } from "./PreloadUtil";

afterEach(() => vi.restoreAllMocks());

test("the files of a guide and the next two are preloaded, and preloads for much earlier guides are cancelled", () => {
  const queue: string[] = [];
  // The returned function takes the path out again, so `queue` holds the files that are still
  // wanted.
  vi.spyOn(DownloadManager, "addTask").mockImplementation(({ path }) => {
    queue.push(path);
    return () => queue.splice(queue.indexOf(path), 1).length > 0;
  });
  const files = Object.fromEntries(
    [10, 20, 30, 40, 50].map((level) => [level, { [`${level}.png`]: ["Texture"] }]),
  );
  // One guide is a string because guides are compared as text: level 20 must find "20".
  const table = { RecordLevelList: [10, "20", 30, 40, 50], ...files };
  vi.spyOn(ConfigManager, "getBulkJson").mockImplementation((_name, onTable) => onTable(table));

  PreloadUtil.loadPreloadAssetByLevel(20);
  expect(queue).toEqual([]);
  PreloadUtil.isOpen = true;
  PreloadUtil.loadPreloadAssetByLevel(20);
  expect(queue).toEqual(["20.png", "30.png", "40.png"]);
  PreloadUtil.loadPreloadAssetByLevel(30);
  expect(queue).toEqual(["20.png", "30.png", "40.png", "50.png"]);
  // The guide at index 3 cancels all before index 2, so 20.png goes and 30.png, of the previous
  // guide, stays. Nothing is added, as the list has ended.
  PreloadUtil.loadPreloadAssetByLevel(40);
  expect(queue).toEqual(["30.png", "40.png", "50.png"]);
});

test("a recording of the requested files has the same format as the table of files to preload", () => {
  PreloadUtil.startRecord();
  DownloadManager.onTask?.("start.png");
  PreloadUtil.loadPreloadAssetByLevel(7);
  DownloadManager.onTask?.("seven.png");
  expect(PreloadUtil.record).toEqual({ RecordLevelList: [7], 0: { "start.png": 1 }, 7: { "seven.png": 1 } });
});
