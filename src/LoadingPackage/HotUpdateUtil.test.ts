/*
 * Tests the whole way of a patch: an archive is built and signed, served by a fake source, loaded,
 * and run when the bundle's component starts. What `greet` returns afterwards shows whether the
 * patch took effect. The tests share the console spies, the static state of `HotUpdateUtil` and
 * the prototype of `Greeter`, so these are reset after each test.
 */
import { generateKeyPairSync } from "node:crypto";
import { strToU8, zipSync } from "fflate";
import { md5 } from "js-md5";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, Node } from "#engine";
import { patchEntries } from "../../tools/content/patches";
import "../ThreeLibs";
import { BasePackage } from "./BasePackage";
import { HotUpdateUtil } from "./HotUpdateUtil";

class Greeter {
  greet() {
    return "hello";
  }
}

/**
 * `atPackage` must equal the name given to `loadHotUpdate`, because the verified script is stored
 * and looked up under it.
 */
class GamePackage extends BasePackage {
  override atPackage = "GamePackage";
  override exportToWindow() {
    Object.assign(globalThis, { Greeter });
  }
}

/**
 * Patches replace the method on the prototype, which outlives a test, so the original is kept to
 * be put back.
 */
const original = Greeter.prototype.greet;
/**
 * Takes both errors and plain log lines, in the order in which they were written.
 */
let errors: string[];
beforeEach(() => {
  errors = [];
  vi.spyOn(console, "error").mockImplementation((what, error) => errors.push(`${what}: ${error}`));
  vi.spyOn(console, "log").mockImplementation((text) => errors.push(text));
});
afterEach(() => {
  vi.restoreAllMocks();
  HotUpdateUtil.HotUpdateScripts.clear();
  HotUpdateUtil.source = undefined;
  Greeter.prototype.greet = original;
});

const script = (text: string) => `Greeter.prototype.greet = function () { return "${text}"; };`;

/** `damaged`: number of downloads that arrive damaged at first. */
async function startWith(entries: Record<string, Uint8Array>, damaged = 0) {
  const archive = zipSync(entries);
  // The name carries the start of the archive's MD5, because `loadHotUpdate` checks each download
  // against the hash in its name.
  const file = `1ab/${md5(archive).slice(0, 8)}.bin`;
  // The current call is already counted here: with `damaged` = 2, calls 1 and 2 lose their first
  // byte and call 3 gets the whole archive.
  const download = vi.fn(async () => (download.mock.calls.length <= damaged ? archive.slice(1) : archive));
  HotUpdateUtil.source = {
    find: (path) => (path === "bin_config/gamepackage.bin" ? file : undefined),
    download,
  };
  let isLoaded = false;
  const loading = HotUpdateUtil.loadHotUpdate("GamePackage").then(() => {
    isLoaded = true;
  });
  // Moves the engine's clock by hand. `setImmediate` gives pending promises and imports a turn in
  // each round; without it, the loop would block them and never end.
  while (!isLoaded) {
    Clock.tick(0.25);
    await new Promise((resolve) => setImmediate(resolve));
  }
  await loading;
  new Node("root").addComponent(GamePackage);
  return new Greeter().greet();
}

test("a signed patch changes a published class, even after damaged downloads", async () => {
  expect(await startWith(patchEntries("GamePackage", script("你好😀")), 2)).toBe("你好😀");
  expect(errors).toHaveLength(2);
  expect(errors[0]).toContain("GamePackage下载热更新失败");
});

test("a bundle without a patch starts unchanged", async () => {
  await HotUpdateUtil.loadHotUpdate("GamePackage");
  // The first load ran without a source, the second has one that knows no file. A download would
  // reject and add an error to the list.
  HotUpdateUtil.source = { find: () => undefined, download: () => Promise.reject() };
  await HotUpdateUtil.loadHotUpdate("GamePackage");
  HotUpdateUtil.runScripts("GamePackage");
  expect(errors).toEqual(["暂无热更新GamePackage"]);
});

test("patches also work on a host without the Web Crypto API", async () => {
  vi.stubGlobal("crypto", undefined);
  expect(await startWith(patchEntries("GamePackage", script("patched")))).toBe("patched");
  vi.unstubAllGlobals();
});

const signed = patchEntries("GamePackage", script("patched"));
/**
 * The valid script and signature are in this archive too, so their number alone is the reason for
 * the refusal.
 */
const flood = Object.fromEntries(Array.from({ length: 200 }, (_, i) => [`${i}`, new Uint8Array()]));
const foreignKey = generateKeyPairSync("ed25519").privateKey;

// The last two patches are correctly signed and fail because of their script. In the case of
// another bundle, the script is the same and only the signature differs, so a signature holds for
// one bundle name.
test.each<[string, Record<string, Uint8Array>, string]>([
  ["changed after signing", { ...signed, GamePackage: strToU8(script("evil")) }, "signature is wrong"],
  [
    "signed with a foreign key",
    patchEntries("GamePackage", script("evil"), foreignKey),
    "signature is wrong",
  ],
  [
    "signed for another bundle",
    { ...signed, "GamePackage.sig": patchEntries("CorePackage", script("patched"))["CorePackage.sig"]! },
    "signature is wrong",
  ],
  ["without a signature", { GamePackage: signed.GamePackage! }, "signature is wrong"],
  ["without its script", { CorePackage: signed.GamePackage! }, "no entry GamePackage"],
  ["with too many entries", { ...flood, ...signed }, "too many entries"],
  ["with a syntax error", patchEntries("GamePackage", "if (true) x();"), "Left brace '{' expected."],
  ["that throws an error", patchEntries("GamePackage", "missing.call();"), "Cannot read property 'call'"],
])("a patch %s logs an error, and the game starts without it", async (_case, entries, error) => {
  expect(await startWith(entries)).toBe("hello");
  // Only the first entry is checked, because after a refusal `runScripts` also logs that there is
  // no patch.
  expect(errors[0]).toContain(error);
});
