import { createHash, createPrivateKey, type KeyObject, sign } from "node:crypto";
import { readFileSync } from "node:fs";

/** What precedes the 32 bytes of an Ed25519 private key in its standard wrapping (PKCS #8). */
const KEY_HEAD = Buffer.from("302e020100300506032b657004220420", "hex");

/**
 * The key that signs patch scripts. A real one lies outside the repository, in the PEM file that PATCH_KEY names. The
 * sandbox's own is made from a word that everybody can read: it protects nothing, and needs no setting up.
 */
export function patchKey(): KeyObject {
  const file = process.env.PATCH_KEY;
  if (file) return createPrivateKey(readFileSync(file));
  const seed = createHash("sha256").update("sandbox patches").digest();
  return createPrivateKey({ key: Buffer.concat([KEY_HEAD, seed]), format: "der", type: "pkcs8" });
}

/**
 * The entries of a bundle's patch archive, "bin_config/<bundle>.bin": the script and its signature, which holds for
 * this bundle only.
 */
export function patchEntries(bundle: string, script: string, key = patchKey()): Record<string, Uint8Array> {
  const signature = sign(null, Buffer.from(`${bundle}\n${script}`), key);
  return { [bundle]: new Uint8Array(Buffer.from(script)), [`${bundle}.sig`]: new Uint8Array(signature) };
}
