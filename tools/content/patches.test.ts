import { generateKeyPairSync, type KeyObject } from "node:crypto";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { readPatches } from "./patches";
import { mistakesIn } from "./testSources";

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "patches-"));
  mkdirSync(join(folder, "patches"));
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

const write = (name: string, script: string) => writeFileSync(join(folder, "patches", name), script);

test("each bundle that can run a patch gets one", () => {
  for (const bundle of ["CorePackage", "LoginPackage", "GamePackage"]) write(`${bundle}.txt`, "var a = 1;");
  // Temporary files of text editors aren't patch scripts.
  for (const draft of [".GamePackage.txt.swp", "GamePackage.txt~"]) write(draft, "var a = ");
  let bundles: string[] = [];
  expect(mistakesIn((mistakes) => (bundles = [...readPatches(folder, mistakes).keys()]))).toEqual([]);
  expect(bundles).toEqual(["CorePackage", "GamePackage", "LoginPackage"]);
});

const ownKey = generateKeyPairSync("ed25519").privateKey;
const otherKind = generateKeyPairSync("ec", { namedCurve: "P-256" }).privateKey;

test.each<[what: string, name: string, script: string, key: KeyObject | undefined, advice: string]>([
  ["signed with another key", "GamePackage.txt", "", ownKey, "`patchKey` in src/settings.ts"],
  ["signed with a key of another type", "GamePackage.txt", "", otherKind, "a key of type ec"],
  ["for a misspelt bundle", "GamePakage.txt", "", undefined, 'did you mean "GamePackage"?'],
  [
    "for a bundle that can't run patches",
    "NetPackage.txt",
    "",
    undefined,
    'no bundle "NetPackage" runs a patch',
  ],
  [
    "with a syntax error",
    "GamePackage.txt",
    "var a = 1;\nif (a {\n}",
    undefined,
    "txt:2  the script can't be read: Right",
  ],
  ["with an invalid character", "GamePackage.txt", "var a = 1;\na = #;", undefined, "[#]  Line:2 "],
])("a patch %s is refused, because clients would ignore it", (_what, name, script, key, advice) => {
  write(name, script);
  if (key) {
    const file = join(folder, "key.pem");
    writeFileSync(file, key.export({ type: "pkcs8", format: "pem" }));
    vi.stubEnv("PATCH_KEY", file);
  }
  expect(mistakesIn((mistakes) => readPatches(folder, mistakes))).toEqual([expect.stringContaining(advice)]);
});
