/*
 * Tests the classes that patch scripts find by name, reaching them through `published` or the
 * global object instead of importing them. A local content server provides a song and three small
 * images, and its clock moves only when a test calls `advance` or `skip`, so downloads and playing
 * time depend on these calls. The server and the silenced console log are shared by the tests, so
 * they run in the written order on one state.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { type Asset, published, silentVoices } from "#engine";
import { HotUpdateUtil } from "../../LoadingPackage/HotUpdateUtil";
import "../../ThreeLibs";
import "..";
import { startContent } from "../Manager/testContentServer";

const MUSIC = "Sound/song.mp3";
const ICON = "Icon/item/one.png";

let server: Awaited<ReturnType<typeof startContent>>;
beforeAll(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  server = await startContent((output) => {
    output.add(MUSIC, "song");
    // The index sets the size: 1 byte for the icon, 2 for the fox and 3 for the loose image, so no
    // two images have the same content.
    for (const [length, path] of [ICON, "Spine/pet/fox.png", "loose.png"].entries())
      output.add(path, new Uint8Array(length + 1));
  });
});
afterAll(() => server.close());

test("a script can loop a song, pause it and continue", async () => {
  // The script leaves the voice's id on `AudioEngine` itself, where the test picks it up once the
  // song has loaded.
  HotUpdateUtil.run(
    "Song",
    `AudioEngine.play2d("${MUSIC}", true, 0.5, function (id) { AudioEngine.song = id; });`,
  );
  await server.advance(1);
  const AudioEngine = published("AudioEngine")! as NonNullable<
    ReturnType<typeof published<"AudioEngine">>
  > & {
    song: number;
  };
  const { song } = AudioEngine;
  AudioEngine.setVolume(song, 1.5);
  // Volumes are cut to two decimals, not rounded: 0.456 becomes 0.45, not 0.46.
  AudioEngine.setVolume(song, 0.456);
  expect(silentVoices).toMatchObject([{ loop: true, volume: 0.45 }]);
  // Five seconds pass before the pause, so the position after `resume` must lie beyond 5; a
  // restart would give 0.
  server.skip(5);
  AudioEngine.pause(song);
  expect(silentVoices).toEqual([]);
  AudioEngine.resume(song);
  expect(silentVoices[0]!.from).toBeGreaterThan(5);
  // Playing a clip that already has a voice reuses its id and starts again from 0.
  expect(AudioEngine.playAudioByAudioClip(MUSIC, true, 1)).toBe(song);
  expect(silentVoices).toMatchObject([{ from: 0 }]);
  AudioEngine.stopAll();
  expect(silentVoices).toEqual([]);
  AudioEngine.stop(AudioEngine.playAudioByAudioClip(MUSIC));
  expect(AudioEngine.playAudioByAudioClip(MUSIC)).toBeGreaterThan(0);
  AudioEngine.stopAll();
  AudioEngine.uncacheAll();
  await server.advance(0.1);
  // `playAudioByAudioClip` doesn't load anything: with the cache emptied it returns -1 for a song
  // that played a moment ago.
  expect(AudioEngine.playAudioByAudioClip(MUSIC)).toBe(-1);
  const failed = vi.fn();
  vi.spyOn(console, "error").mockImplementation(() => {});
  AudioEngine.play2d("Sound/nowhere.mp3", false, 1, failed);
  await server.advance(1);
  expect(failed).toHaveBeenCalledExactlyOnceWith(-1, "Sound/nowhere.mp3");
});

test("an asset that a script keeps stays until the script releases it, and permanent ones stay after that", async () => {
  const manager = published("ResourceManager")!.Instance();
  const assets = new Map<string, Asset | null>();
  for (const path of ["loose.png", ICON, "Spine/pet/fox.png"])
    manager.load("resources", path, "texture", ({ data, info }) => {
      assets.set(path, data);
      manager.retainAsset(info);
    });
  await server.advance(1);
  for (const url of assets.keys()) manager.releaseAsset({ url, type: "texture" });
  // The values stand in the order in which the loads called back. All three were released, but
  // only the loose image is gone; those under `Icon` and `Spine/pet` are permanent.
  expect([...assets.values()].map((asset) => asset?.isValid)).toEqual([false, true, true]);
});

test("downloads that nobody waits for any more are cancelled, except files that another group needs", () => {
  const { DownloadInfoManager, DownloadManager } = globalThis as unknown as PublishedClasses;
  const infoManager = DownloadInfoManager.Instance();
  for (const group of ["first", "second"]) {
    infoManager.addToInfoResGroupNum(group);
    infoManager.addToInfoResGroup(group, "both");
    infoManager.addToInfoResGroup(group, group);
  }
  const ended: string[] = [];
  // With no task allowed to run, both downloads stay queued until they are deleted.
  const held = vi.spyOn(DownloadManager, "maxTaskNum", "get").mockReturnValue(0);
  for (const path of ["first", "both"])
    DownloadManager.addTask({ path: `http://far/${path}`, onDownloadComplete: () => ended.push(path) });
  const unwanted = infoManager.getClearDownloadRes("first");
  // `both` is left out because the group `second` still needs it.
  expect(unwanted).toEqual({ first: true });
  DownloadManager.delTaskByTable({ "http://far/first": true });
  // Deleting a task also calls its `onDownloadComplete`, so whoever waits for it isn't left
  // hanging.
  expect(ended).toEqual(["first"]);
  held.mockRestore();
  DownloadManager.delTaskByPath("http://far/both");
  expect(ended).toEqual(["first", "both"]);
});
