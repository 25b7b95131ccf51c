import { sign } from "node:crypto";
import { existsSync, readFileSync } from "node:fs";
import { basename, extname, join } from "node:path";
import { zipSync } from "fflate";
import { readPatch } from "../../src/LoadingPackage/patchArchive";
import { patchClass } from "../../src/LoadingPackage/patchClass";
import type { BundleName } from "../../src/main/bundles";
import { settings } from "../../src/settings";
import { lx } from "../../src/ThreeLibs";
import { closest, type Gathered, Mistake } from "./Mistake";
import { patchKey, publicHalf } from "./patchKeys";
import { filesBelow } from "./sources";

/** The bundles that run their patch when they start. */
const PATCHED: BundleName[] = ["CorePackage", "LoginPackage", "GamePackage"];
/** Lines of the class around a script that stand before it. */
const HEAD_LINES = 2;

/**
 * The entries of a bundle's patch archive, "bin_config/<bundle>.bin": the script and its signature, which holds for
 * this bundle only.
 */
export function patchEntries(bundle: string, script: string, key = patchKey()): Record<string, Uint8Array> {
  const signature = sign(null, Buffer.from(`${bundle}\n${script}`), key);
  return { [bundle]: new Uint8Array(Buffer.from(script)), [`${bundle}.sig`]: new Uint8Array(signature) };
}

/** Scripts that correct a bundle when it starts, "patches/GamePackage.txt", each as clients get it, by its bundle. */
export function readPatches(sandbox: string, mistakes: Gathered) {
  const folder = join(sandbox, "patches");
  const patches = new Map<string, Record<string, Uint8Array>>();
  for (const file of existsSync(folder) ? filesBelow(folder) : [])
    mistakes.try(() => {
      const bundle = basename(file, extname(file));
      patches.set(bundle, checkedPatch(file, bundle));
    });
  return patches;
}

/** Clients refuse what isn't as it should be without a word to whoever has published it. So it is refused here. */
function checkedPatch(file: string, bundle: string) {
  const refuse = (advice: string, line?: number) => {
    throw new Mistake(file, line, advice);
  };
  if (!PATCHED.includes(bundle as BundleName))
    refuse(`no bundle "${bundle}" runs a patch, only ${PATCHED.join(", ")}${closest(bundle, PATCHED)}`);
  const script = readFileSync(file, "utf8");
  try {
    new lx.Parser({}, new lx.Lexer(patchClass(bundle, script)).getTokens());
  } catch (error) {
    const { line, message } = error as InstanceType<typeof lx.ParserError>;
    refuse(`the script can't be read: ${message.split("\n\t").at(-1)}`, line && line - HEAD_LINES);
  }
  const key = patchKey();
  if (key.asymmetricKeyType !== "ed25519")
    refuse(
      `PATCH_KEY names a key of the kind ${key.asymmetricKeyType}; \`npm run patch-key\` makes a right one`,
    );
  if (publicHalf(key) !== settings.patchKey)
    refuse(
      `clients don't take what this key signs: \`patchKey\` in src/settings.ts isn't ${publicHalf(key)}, its public half`,
    );
  const entries = patchEntries(bundle, script, key);
  try {
    readPatch(bundle, zipSync(entries), settings.patchKey);
  } catch (error) {
    refuse(`clients refuse it: ${(error as Error).message}`);
  }
  return entries;
}
