/**
 * `npm run patch-key -- FILE` creates the key with which a publisher signs patch scripts, and prints the public key for
 * the client's settings.
 */
import { generateKeyPairSync } from "node:crypto";
import { existsSync, writeFileSync } from "node:fs";
import { patchKey, publicKeyOf } from "./content/patchKeys";

const [file] = process.argv.slice(2);
if (!file) {
  console.error("npm run patch-key -- FILE: where the key lies, or is to lie; outside of the repository");
  process.exit(2);
}
if (!existsSync(file)) {
  const { privateKey } = generateKeyPairSync("ed25519");
  writeFileSync(file, privateKey.export({ type: "pkcs8", format: "pem" }), { flag: "wx", mode: 0o600 });
  console.log(
    `${file} is a new key. Keep it to yourself, and keep it well: without it nobody can patch the game.`,
  );
}
console.log(`In src/settings.ts:  patchKey: "${publicKeyOf(patchKey(file))}",
Patches are signed with it where PATCH_KEY is ${file}.`);
