/**
 * `npm run patch-key -- FILE` creates the key with which a publisher signs patch scripts, unless it exists, and prints
 * the public key for the client's settings.
 */
import { generateKeyPairSync } from "node:crypto";
import { existsSync, writeFileSync } from "node:fs";
import { CommandError, endCommand } from "./commandErrors";
import { patchKey, publicKeyOf } from "./content/patchSigningKey";

const [file] = process.argv.slice(2);
if (!file) {
  console.error(
    "Usage: npm run patch-key -- FILE\nFILE is the private key. If it doesn't exist, it is created. Keep it outside the repository.",
  );
  process.exit(2);
}
try {
  if (!existsSync(file)) {
    const { privateKey } = generateKeyPairSync("ed25519");
    writeFileSync(file, privateKey.export({ type: "pkcs8", format: "pem" }), { flag: "wx", mode: 0o600 });
    console.log(
      `Created the private key ${file}. Keep it secret and back it up: without it you can't publish patches.`,
    );
  }
  console.log(`Write this to src/settings.ts:  patchKey: "${publicKeyOf(patchKey(file))}",
To sign patches with this key, set the environment variable PATCH_KEY to ${file}.`);
} catch (error) {
  endCommand(new CommandError(`${file} can't be used as a private key: ${(error as Error).message}`));
}
