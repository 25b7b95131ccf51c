/*
 * Follows assets from the download queue through the shared cache to the owners that use them,
 * including loaders and pooled components. A test sets the server's faults, starts requests and
 * moves time on with `advance` or `skip`. It then looks at the callbacks and at
 * `server.requestedPaths`. That list is the main evidence: a second request for a path means that
 * the file was no longer held, and no second request means that it was shared or kept.
 */
import { Texture } from "pixi.js";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Asset, blankSource, Node, setImageDecoder } from "#engine";
import { host } from "#host";
import { UIComponent, UILoader } from "#uikit";
import type { Output } from "../../../tools/content/Output";
import { Dispatcher } from "../FMVC/Dispatcher";
import { AssetUtil } from "../Utils/AssetUtil";
import { CacheManager } from "./CacheManager";
import { AssetPriority, DownloadManager } from "./DownloadManager";
import { startContent } from "./testContentServer";
import { UICacheManager } from "./UICacheManager";
import { UiKitNodePool } from "./UiKitNodePool";

/**
 * More than can be downloaded at the same time, so that some requests have to wait in the queue.
 */
const count = 40;
const numbers = Array.from({ length: count }, (_, n) => n);
const skeleton = JSON.stringify({ bones: [{ name: "root" }] });

/** Tests use different pictures, because loaded ones stay loaded for the next test. */
function addFiles(output: Output) {
  let length = 0;
  // Every picture is one byte longer than the one before, so no two have the same content. The
  // order of the folders matters, because the parcel test calculates expected widths from it.
  const picture = (path: string) => output.add(path, new Uint8Array(++length));
  for (const folder of [
    "slow",
    "failing",
    "gone",
    "shared",
    "late",
    "owned",
    "queue",
    "window",
    "parcel",
    "closed",
  ])
    for (const n of numbers) picture(`${folder}/${n}.png`);
  // `parcel/10.png` and those after it are left out on purpose: they show what happens to files
  // outside a parcel.
  output.addParcel(
    "parcels/ten.bin",
    numbers.slice(0, 10).map((n) => `parcel/${n}.png`),
  );
  output.addParcel("parcels/long.bin", ["parcel/20.png", "parcel/21.png"]);
  for (const page of ["own", "both", "other-1"]) picture(`spine/${page}.png`);
  // Both atlases name `both.png`, which makes it the shared picture of the skeleton tests.
  // `own.png` and `other-1.png` each belong to one skeleton.
  output.add(
    "spine/one.atlas",
    "\nown.png\nsize: 4,4\nown\n  size: 4,4\n\nboth.png\nsize: 4,4\nboth\n  size: 4,4\n",
  );
  // Windows line ends, in contrast to the first atlas, so both forms have to be understood.
  output.add("spine/two.atlas", "both.png\r\nsize: 4,4\r\n\r\nother-1.png\r\nsize: 4,4");
  // `nowhere.png` is never added, so this skeleton can't be completed.
  output.add("spine/broken.atlas", "nowhere.png\nsize: 4,4\n");
  for (const name of ["one", "two", "broken"])
    output.add(`spine/${name}.skel`, `${skeleton}${" ".repeat(name.length)}`);
}

let server: Awaited<ReturnType<typeof startContent>>;
beforeEach(async () => {
  for (const method of ["log", "warn", "error"] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  server = await startContent(addFiles);
});
afterEach(async () => {
  await server.close();
  vi.restoreAllMocks();
});

// The times are in milliseconds: 14 minutes are 840 seconds, which leaves 60 of the 900 seconds
// below for loading after the server is back.
test.each([
  ["slow", { slow: 5000 }, undefined],
  ["failing", { failing: true }, undefined],
  ["gone", { gone: true }, 14 * 60_000],
] as const)(
  "everything is loaded although the content server is %s, and no file is requested twice at the same time",
  async (folder, faults, time) => {
    server.setFaults(faults, time);
    const arrived: (Asset | null)[] = [];
    // Each path is requested twice. That gives 80 callbacks but only 40 different assets, as both
    // requests for a path must receive the same one.
    for (const n of [...numbers, ...numbers])
      CacheManager.getCacheData(`${folder}/${n}.png`, "texture", (asset) => arrived.push(asset));
    await server.advance(900, () => arrived.length === 2 * count);
    expect(arrived.filter((asset) => asset !== null)).toHaveLength(2 * count);
    expect(new Set(arrived).size).toBe(count);
    expect(server.seen).toEqual({ atOnce: DownloadManager.maxTaskNum, twiceAtOnce: 0 });
  },
);

test("a loader shows the picture that was requested last, whichever is loaded last", async () => {
  const loader = new UILoader();
  server.setFaults({ slow: 5000 });
  loader.setURL("late/0.png");
  await server.advance(1);
  // The second picture is now much faster than the first, so the outdated one arrives last and
  // must not replace it.
  server.setFaults({ slow: 500 });
  // Capital letters make no difference: the picture is found in the cache by its path in lower
  // case.
  loader.setURL("LATE/1.png");
  await server.advance(20);
  expect(server.requestedPaths).toHaveLength(2);
  expect(loader.texture?.width).toBe(CacheManager.get("late/1.png", "texture")?.content.width);
});

test("a component that was put in the pool while its picture was loading shows it at its next use", async () => {
  const address = "ui://Test/Cell";
  UiKitNodePool.saveNodeTabel[address] = { max: 1 };
  UiKitNodePool.init(new UIComponent());
  const cell = new UIComponent();
  const loader = cell.addChild(new UILoader());
  // `put` disposes of objects without a binder, so even this test needs one.
  cell.bindObj = { clearByPool() {}, __onExit() {} };
  loader.setURL("late/2.png");
  UiKitNodePool.put(address, cell);
  // The picture arrives while the cell is in the pool, where loaders must stay empty.
  await server.advance(5);
  expect(loader.texture).toBe(Texture.EMPTY);
  expect(UiKitNodePool.get(address)).toBe(cell);
  // Set again as a screen would do when it reuses the cell. The picture is in the cache by now, so
  // it shows without any waiting.
  loader.setURL("late/2.png");
  expect(loader.texture).toBe(CacheManager.get("late/2.png", "texture")!.content);
});

test("closing an owner of assets, such as a screen, cancels the requests that only it waits for", async () => {
  server.setFaults({ slow: 1000 });
  UICacheManager.initViewLoadData("closed");
  UICacheManager.initViewLoadData("open");
  const closed = vi.fn();
  const open = vi.fn();
  for (const n of numbers) UICacheManager.load("closed", `owned/${n}.png`, "texture", closed);
  // `owned/39.png` is also the last request of the other owner, so closing that one must leave
  // this download in the queue.
  UICacheManager.load("open", "owned/39.png", "texture", open);
  UICacheManager.clearViewLoadData("closed");
  await server.advance(20);
  expect(closed).not.toHaveBeenCalled();
  expect(open).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ isValid: true }), false);
  // The first `maxTaskNum` downloads had begun before the owner closed and still count as
  // requested. Of those that were waiting, only the one shared with the open owner is left.
  expect(server.requestedPaths).toHaveLength(DownloadManager.maxTaskNum + 1);
});

test("an asset that nobody waits for any more isn't kept after loading", async () => {
  server.setFaults({ slow: 1000 });
  const stops = [
    CacheManager.getCacheData("late/3.png", "texture", () => expect.unreachable()),
    CacheManager.getCacheData("Spine/one", "skeleton", () => expect.unreachable()),
  ];
  for (const stop of stops) stop();
  await server.advance(5);
  // A file that is still held wouldn't be requested again. The cancelled download counts as the
  // first request, so two in all show that its result was dropped.
  for (const path of ["late/3.png", "spine/one.skel"]) DownloadManager.addTask({ path });
  await server.advance(5);
  expect(server.requestedPaths.filter((path) => path === "late/3.png")).toHaveLength(2);
  expect(server.requestedPaths.filter((path) => path === "spine/one.skel")).toHaveLength(2);
});

test("cancelling one skeleton doesn't cancel a picture that another skeleton needs", async () => {
  server.setFaults({ slow: 1000 });
  const stop = CacheManager.getCacheData("Spine/one", "skeleton", () => expect.unreachable());
  // Retaining the skeleton keeps its pictures loaded until the `release` at the end of the test.
  const onLoaded = vi.fn((skeleton: Asset | null) => void skeleton?.retain());
  CacheManager.getCacheData("Spine/two", "skeleton", onLoaded);
  // Long enough for the first files, which are delayed by 1000 ms, so the stop comes when both
  // skeletons already need `both.png`.
  await server.advance(1.5);
  stop();
  await server.advance(5);
  DownloadManager.addTask({ path: "spine/both.png" });
  await server.advance(5);
  expect(server.requestedPaths.filter((path) => path === "spine/both.png")).toHaveLength(1);
  onLoaded.mock.calls[0]![0]!.release();
});

test("a picture without an owner is never freed, and a visible picture that was freed is reported and loaded again", async () => {
  UICacheManager.initViewLoadData("closing");
  // The screen has to be part of a scene for its loaders to count as visible.
  const scene = new Node();
  scene.becomeScene();
  const screen = new UIComponent();
  scene.addChild(screen.node);
  const [free, owned] = [screen.addChild(new UILoader()), screen.addChild(new UILoader())];
  free.setURL("late/4.png");
  // Makes this the owner of the loader's pictures. The other loader has none, so its picture is
  // recorded for the owner that is never cleared.
  owned.belong = "closing";
  // Both loaders request `late/4.png`. Closing the owner gives up only its own hold, so the
  // picture survives for the loader without an owner.
  for (const path of ["late/4.png", "late/5.png"]) owned.setURL(path);
  await server.advance(5);
  UICacheManager.clearViewLoadData("closing");
  UICacheManager.takeOutTheTrash(true);
  expect([free, owned].map(({ texture }) => texture.destroyed)).toEqual([false, true]);

  const lost = vi.fn();
  Dispatcher.addEventListener("Frame_Texture_error", lost, {});
  // The screen becomes visible twice, but the lost picture is reported only once.
  for (const visible of [false, true, false, true]) screen.visible = visible;
  expect(lost.mock.calls).toEqual([["Frame_Texture_error", "late/5.png"]]);
  // The address is the same as before, yet it must load again because the old texture is
  // destroyed.
  owned.setURL("late/5.png");
  await server.advance(5);
  expect(owned.texture.destroyed).toBe(false);
  scene.destroy();
});

test("a picture is freed some time after its last owner has closed, and can be loaded again", async () => {
  const load = async (owner: string) => {
    UICacheManager.initViewLoadData(owner);
    const onLoaded = vi.fn();
    UICacheManager.load(owner, "shared/1.png", "texture", onLoaded);
    await server.advance(5);
    return onLoaded.mock.calls[0]![0] as Asset<"texture">;
  };
  const picture = await load("first");
  expect(await load("second")).toBe(picture);
  UICacheManager.clearViewLoadData("first");
  // More than the 1200 seconds for which closed owners are kept, so the hold of `first` is given
  // up. The picture stays valid through that of `second`.
  server.skip(1300);
  expect(picture.isValid).toBe(true);
  UICacheManager.clearViewLoadData("second");
  // `second` has closed, but its assets aren't released yet, so `third` gets the same asset
  // without a download.
  expect(await load("third")).toBe(picture);
  UICacheManager.clearViewLoadData("third");
  server.skip(1300);
  expect(picture.isValid).toBe(false);
  expect(picture.content.destroyed).toBe(true);
  const anew = await load("fourth");
  expect(anew.isValid).toBe(true);
  // One download for the first three owners and one for `fourth`, after the picture was freed.
  expect(server.requestedPaths).toEqual(["shared/1.png", "shared/1.png"]);

  UICacheManager.clearViewLoadData("fourth");
  UICacheManager.takeOutTheTrash(true);
  expect(anew.isValid).toBe(false);
});

test("many pictures of closed screens are freed early: those that closed longest ago, and none that an open screen uses", async () => {
  // Each picture has 2.5 million pixels. Three of them reach the limit for unused pictures, which
  // is what the expected result below rests on.
  setImageDecoder(async () => blankSource(2500, 1000));
  const load = async (owner: string, n: number) => {
    UICacheManager.initViewLoadData(owner);
    const onLoaded = vi.fn();
    UICacheManager.load(owner, `closed/${n}.png`, "texture", onLoaded);
    await server.advance(5);
    return onLoaded.mock.calls[0]![0] as Asset<"texture">;
  };
  const pictures = await Promise.all(numbers.slice(0, 8).map((n) => load(`screen ${n}`, n)));
  // Picture 0 gets a second owner that stays open. It therefore isn't counted as unused, and it
  // remains valid when the record of `screen 0` is released.
  await load("open", 0);
  for (const n of pictures.keys()) UICacheManager.clearViewLoadData(`screen ${n}`);
  // Counting starts at the screen that closed last: 7, 6 and 5 fill the limit, so 4 to 1 are
  // freed. Picture 0 is held by the open owner.
  expect(pictures.map(({ isValid }) => isValid)).toEqual([
    true,
    ...[false, false, false, false],
    ...[true, true, true],
  ]);
  // Releases the last hold at once, without the time for which closed owners are kept.
  UICacheManager.clearViewLoadData("open", true);
});

test("skeletons share pictures, and a skeleton with a missing file fails to load", async () => {
  const load = async (name: string) => {
    const onLoaded = vi.fn();
    CacheManager.getCacheData(`Spine/${name}`, "skeleton", onLoaded);
    await server.advance(5, () => onLoaded.mock.calls.length > 0);
    return onLoaded.mock.calls[0]![0] as Asset<"skeleton"> | null;
  };
  const one = (await load("one"))!.retain();
  const two = (await load("two"))!.retain();
  const withoutPictures = vi.fn();
  Dispatcher.addEventListener("Spine_Texture_error", withoutPictures, { name: "skeletons" });
  expect(await load("broken")).toBeNull();
  // The event carries the path as the caller wrote it, with its capital letter and without an
  // extension.
  expect(withoutPictures.mock.calls).toEqual([["Spine_Texture_error", "Spine/broken"]]);
  expect(server.requestedPaths.filter((path) => path === "spine/both.png")).toHaveLength(1);

  // Adding a task causes a request only if the file isn't held any more. The check itself
  // downloads a missing file again, so its answer holds for the first call only.
  const isLoaded = async (page: string) => {
    const before = server.requestedPaths.length;
    DownloadManager.addTask({ path: `spine/${page}.png` });
    await server.advance(1);
    return server.requestedPaths.length === before;
  };
  UICacheManager.releaseLater(one);
  // The delay of `releaseLater` is 20 seconds: after 19 the skeleton is still valid, and after 21
  // it has been released.
  server.skip(19);
  expect(one.isValid).toBe(true);
  server.skip(2);
  // `own.png` goes with its only skeleton, while `both.png` is still held by the second one until
  // that is released too.
  expect([await isLoaded("own"), await isLoaded("both")]).toEqual([false, true]);
  two.release();
  expect(await isLoaded("both")).toBe(false);
});

test("files can have priorities up to 11; one with another priority is reported instead of downloaded", async () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  // Index 0 with priority 11 becomes `late/7.png`, and index 1 with priority 12 becomes
  // `late/8.png`.
  for (const [n, priority] of [11, 12].entries())
    DownloadManager.addTask({ path: `late/${n + 7}.png`, priority });
  await server.advance(5);
  expect(server.requestedPaths).toEqual(["late/7.png"]);
  expect(error).toHaveBeenCalledExactlyOnceWith("暂时无该队列位置，无法下载", "late/8.png");
  error.mockRestore();
});

test("after a timeout the next attempt gets more time, so that a large file loads on a slow connection", async () => {
  // The file takes longer than the first attempt may last. Exactly two requests mean that the
  // second attempt already had enough time.
  server.setFaults({ slow: 100_000 });
  const onDownloadComplete = vi.fn();
  DownloadManager.addTask({ path: "late/6.png", onDownloadComplete });
  await server.advance(400, () => onDownloadComplete.mock.calls.length > 0);
  expect(onDownloadComplete).toHaveBeenCalledExactlyOnceWith(
    null,
    expect.objectContaining({ isValid: true }),
  );
  expect(server.requestedPaths).toHaveLength(2);
});

test("a file that the server lacks is given up after a minute, so that a window opens without its background", async () => {
  // The file is listed, so the game expects it to exist, but the server has nothing under that
  // name.
  AssetUtil.FileMd5Map = new Map([["lost.jpg", "000/00000000.jpg"]]);
  const onDownloadComplete = vi.fn();
  DownloadManager.addTask({ path: "lost.jpg", onDownloadComplete });
  await server.advance(90);
  expect(onDownloadComplete).toHaveBeenCalledExactlyOnceWith(expect.any(Error), null);
});

test("a file is still loaded after the server was too busy for minutes", async () => {
  const busy = vi.spyOn(host, "request").mockResolvedValue({ status: 429, body: new Uint8Array() });
  const onDownloadComplete = vi.fn();
  DownloadManager.addTask({ path: "late/9.png", onDownloadComplete });
  // Twice the time after which a missing file is given up, so status 429 must not be treated like
  // a missing file.
  await server.advance(120);
  busy.mockRestore();
  await server.advance(5);
  expect(onDownloadComplete).toHaveBeenCalledExactlyOnceWith(
    null,
    expect.objectContaining({ isValid: true }),
  );
});

test("the files of a parcel (zip) are loaded together with it, or individually if the server doesn't have it", async () => {
  const fetch = async (...wanted: number[]) => {
    const before = server.requestedPaths.length;
    const widths: number[] = [];
    for (const n of wanted)
      CacheManager.getCacheData(`parcel/${n}.png`, "texture", (asset) => widths.push(asset!.content.width));
    await server.advance(10, () => widths.length === wanted.length);
    // A picture's width equals its length in bytes. Eight folders of 40 pictures come before
    // `parcel`, so `parcel/0.png` has 8 * 40 + 0 + 1 = 321.
    expect(widths).toEqual(wanted.map((n) => 7 * count + count + n + 1));
    return server.requestedPaths.slice(before);
  };
  // Files 0 and 1 need one request for the parcel. File 2 came with it, and 10 isn't part of it,
  // so the second call requests only `parcel/10.png`.
  expect([await fetch(0, 1), await fetch(2, 10)]).toEqual([["parcels/ten.bin"], ["parcel/10.png"]]);

  // Assigns two files to a parcel that is listed but that the server lacks. The first request, for
  // the parcel, is skipped in the result; the files must follow one by one.
  AssetUtil.parcels = new Map([11, 12].map((n) => [server.nameOf(`parcel/${n}.png`), "parcels/lost.bin"]));
  AssetUtil.FileMd5Map = new Map([...AssetUtil.FileMd5Map!, ["parcels/lost.bin", "000/00000000.bin"]]);
  const [, ...files] = await fetch(11, 12);
  expect(files).toEqual(["parcel/11.png", "parcel/12.png"]);
});

test("the first files of a parcel (zip) can be used while the rest is still downloading", async () => {
  server.setFaults({ slow: 8000 });
  const arrived: number[] = [];
  // Requested in reverse, but the parcel contains 20 before 21, and its order decides which is
  // ready first.
  for (const n of [21, 20])
    DownloadManager.addTask({ path: `parcel/${n}.png`, onDownloadComplete: () => arrived.push(n) });
  await server.advance(60, () => arrived.length === 1);
  expect(arrived).toEqual([20]);
  await server.advance(60, () => arrived.length === 2);
  expect(arrived).toEqual([20, 21]);
  expect(server.requestedPaths).toEqual(["parcels/long.bin"]);
});

test("if an update has changed only a few files of a parcel (zip), these are downloaded individually", async () => {
  const parcel = "parcels/update.bin";
  const files = numbers.slice(0, 8).map((n) => `update/${n}.txt`);
  // Only the first `changedCount` files contain the version, so the others stay identical from one
  // update to the next.
  const update = (version: string, changedCount: number) =>
    server.update((output) => {
      for (const [n, path] of files.entries()) output.add(path, `${n} ${n < changedCount ? version : ""}`);
      output.addParcel(parcel, files);
    });
  const downloadAsNewPage = async () => {
    // Forgets the parcels that were already fetched, as a restart of the page would. Otherwise the
    // files would come from memory and no request would be seen.
    DownloadManager.downloadsByParcel.clear();
    const before = server.requestedPaths.length;
    const texts = Promise.all(files.map((path) => DownloadManager.read(path, "text")));
    await server.advance(5);
    // Each text begins with the number of its file, so eight different texts mean that no file was
    // mistaken for another.
    expect(new Set(await texts).size).toBe(files.length);
    return server.requestedPaths.slice(before);
  };
  update("first", 0);
  expect(await downloadAsNewPage()).toEqual([parcel]);
  const earlier = AssetUtil.addressOf(parcel);
  update("second", 1);
  // Seven of the eight files are still right in the earlier parcel, so only the changed one is
  // requested besides it. The second round shows that this also holds for the next page.
  for (const _page of [1, 2]) expect(await downloadAsNewPage()).toEqual([earlier, files[0]]);
  // With all eight files changed, the new parcel is downloaded as a whole instead of eight single
  // files.
  update("third", 8);
  expect(await downloadAsNewPage()).toEqual([earlier, parcel]);
});

test("urgent files are downloaded first, and only a few preloads run at the same time", async () => {
  server.setFaults({ slow: 1000 });
  const onDownloadComplete = vi.fn();
  const download = (n: number, task = {}) =>
    DownloadManager.addTask({ path: `queue/${n}.png`, onDownloadComplete, ...task });
  const preload = { preload: true, priority: AssetPriority.Level_8 };
  const cancelCallbacks = numbers.slice(0, 30).map((n) => download(n, preload));
  download(30, { priority: AssetPriority.Level_2 });
  download(31);
  // False for the first preload, which is already running and can't be withdrawn; true for the
  // third, which was still waiting.
  expect([cancelCallbacks[0]!(), cancelCallbacks[2]!()]).toEqual([false, true]);
  await server.advance(60, () => onDownloadComplete.mock.calls.length === 31);
  // Two preloads start at once. The urgent files 30 and 31 then overtake the waiting preloads, and
  // 2 is absent because it was cancelled.
  expect(server.requestedPaths.slice(0, 6)).toEqual([0, 1, 30, 31, 3, 4].map((n) => `queue/${n}.png`));
  expect(server.requestedPaths).toHaveLength(31);
  // Two preloads and the two urgent files. More preloads at a time would raise this number.
  expect(server.seen.atOnce).toBe(4);
});

test("the pictures of a new window are downloaded before the rest of those of the screen behind it", async () => {
  server.setFaults({ slow: 3000 });
  const onDownloadComplete = vi.fn();
  const download = (from: number, to: number) => {
    for (const n of numbers.slice(from, to))
      DownloadManager.addTask({
        path: `window/${n}.png`,
        priority: AssetPriority.Level_2,
        onDownloadComplete,
      });
  };
  download(0, 20);
  await server.advance(2);
  download(20, 23);
  await server.advance(60, () => onDownloadComplete.mock.calls.length === 23);
  // Ten downloads had started before the window opened. Its three pictures have the same priority
  // as the waiting ones but go before them, and each group keeps its own order.
  const order = [...numbers.slice(0, 10), 20, 21, 22, ...numbers.slice(10, 20)];
  expect(server.requestedPaths).toEqual(order.map((n) => `window/${n}.png`));
});
