import { sign } from "node:crypto";
import { existsSync, readFileSync } from "node:fs";
import { basename, join } from "node:path";
import { zipSync } from "fflate";
import { readPatch } from "../../src/LoadingPackage/patchArchive";
import { wrapPatchInClass } from "../../src/LoadingPackage/wrapPatchInClass";
import type { BundleName } from "../../src/main/bundles";
import { settings } from "../../src/settings";
import { lx } from "../../src/ThreeLibs";
import { didYouMean, Mistake, type MistakeCollector } from "./Mistake";
import { patchKey, publicKeyOf } from "./patchSigningKey";
import { filesBelow } from "./sources";

/** These bundles run a patch script when they start. */
const PATCHED: BundleName[] = ["CorePackage", "LoginPackage", "GamePackage"];
/** Temporary files and backups of text editors. */
const OF_EDITORS = /^\.|~$/;

/** For the archive "bin_config/<bundle>.bin": the script and its signature, which is valid for this bundle only. */
export function patchEntries(bundle: string, script: string, key = patchKey()): Record<string, Uint8Array> {
  const signature = sign(null, Buffer.from(`${bundle}\n${script}`), key);
  return { [bundle]: new Uint8Array(Buffer.from(script)), [`${bundle}.sig`]: new Uint8Array(signature) };
}

/** Entries of the patch archives, by bundle. */
export function readPatches(sandbox: string, mistakes: MistakeCollector) {
  const folder = join(sandbox, "patches");
  const patches = new Map<string, Record<string, Uint8Array>>();
  const files = existsSync(folder) ? filesBelow(folder) : [];
  for (const file of files.filter((name) => !OF_EDITORS.test(basename(name))))
    mistakes.try(() => {
      const bundle = basename(file, ".txt");
      patches.set(bundle, checkedPatch(file, bundle));
    });
  return patches;
}

/** Throws if clients would refuse the patch. */
function checkedPatch(file: string, bundle: string) {
  const refuse = (advice: string, line?: number): never => {
    throw new Mistake(file, line, advice);
  };
  if (!PATCHED.includes(bundle as BundleName))
    refuse(`no bundle "${bundle}" runs a patch, only ${PATCHED.join(", ")}${didYouMean(bundle, PATCHED)}`);
  const script = readFileSync(file, "utf8");
  // `wrapPatchInClass` puts two lines before the script. Join them with its first line, so that line numbers in errors
  // match the file.
  const code = wrapPatchInClass(bundle, script).replace(/^.*\n.*\n/, (head) => head.replaceAll("\n", " "));
  try {
    new lx.Parser({}, new lx.Lexer(code).getTokens());
  } catch (error) {
    const { line, message } = error as InstanceType<typeof lx.ParserError>;
    refuse(`the script can't be read: ${message.split("\n\t").at(-1)}`, line);
  }
  const key = keyToSign(refuse);
  if (key.asymmetricKeyType !== "ed25519")
    refuse(
      `PATCH_KEY is a key of type ${key.asymmetricKeyType}, not ed25519; \`npm run patch-key\` creates a valid one`,
    );
  if (publicKeyOf(key) !== settings.patchKey)
    refuse(
      process.env.PATCH_KEY
        ? `clients would refuse patches signed with PATCH_KEY: set \`patchKey\` in src/settings.ts to its public key, ${publicKeyOf(key)}`
        : "clients would refuse this patch: set PATCH_KEY to the file of the private key that belongs to `patchKey` in src/settings.ts",
    );
  const entries = patchEntries(bundle, script, key);
  try {
    readPatch(bundle, zipSync(entries), settings.patchKey);
  } catch (error) {
    refuse(`clients would refuse this patch: ${(error as Error).message}`);
  }
  return entries;
}

function keyToSign(refuse: (advice: string) => never) {
  try {
    return patchKey();
  } catch (error) {
    return refuse(`the key file in PATCH_KEY can't be read: ${(error as Error).message}`);
  }
}
