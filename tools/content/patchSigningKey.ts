import { createHash, createPrivateKey, createPublicKey, type KeyObject } from "node:crypto";
import { readFileSync } from "node:fs";

/** Standard prefix (PKCS #8) of a 32-byte Ed25519 private key. */
const KEY_HEAD = Buffer.from("302e020100300506032b657004220420", "hex");

/** `file`: private key in PEM format. Keep it outside the repository. */
export function patchKey(file = process.env.PATCH_KEY): KeyObject {
  return file ? createPrivateKey(readFileSync(file)) : sandboxKey();
}

/** Derived from a public text, so it protects nothing, but needs no setup. */
function sandboxKey() {
  const seed = createHash("sha256").update("sandbox patches").digest();
  return createPrivateKey({ key: Buffer.concat([KEY_HEAD, seed]), format: "der", type: "pkcs8" });
}

/** 64 hex digits, as clients need them in `patchKey` of src/settings.ts. */
export const publicKeyOf = (key: KeyObject) =>
  Buffer.from(createPublicKey(key).export({ format: "jwk" }).x ?? "", "base64url").toString("hex");
