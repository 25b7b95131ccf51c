import { createHash, createPrivateKey, createPublicKey, type KeyObject } from "node:crypto";
import { readFileSync } from "node:fs";

/** What precedes the 32 bytes of an Ed25519 private key in its standard wrapping (PKCS #8). */
const KEY_HEAD = Buffer.from("302e020100300506032b657004220420", "hex");

/** The key that signs patch scripts. A real one lies outside the repository, in the PEM file that PATCH_KEY names. */
export function patchKey(file = process.env.PATCH_KEY): KeyObject {
  return file ? createPrivateKey(readFileSync(file)) : sandboxKey();
}

/** Made from a word that everybody can read: it protects nothing, and needs no setting up. */
function sandboxKey() {
  const seed = createHash("sha256").update("sandbox patches").digest();
  return createPrivateKey({ key: Buffer.concat([KEY_HEAD, seed]), format: "der", type: "pkcs8" });
}

/** The 64 digits by which clients know what this key has signed. */
export const publicKeyOf = (key: KeyObject) =>
  Buffer.from(createPublicKey(key).export({ format: "jwk" }).x ?? "", "base64url").toString("hex");
