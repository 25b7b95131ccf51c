import { strFromU8, strToU8, unzipSync } from "fflate";
import { md5 } from "js-md5";

/** Whether a download is what its name says: names are made from the first digits of their file's digest. */
export function isComplete(file: string, bytes: Uint8Array) {
  return /([0-9a-f]{8})\.\w+$/.exec(file)?.[1] === md5(bytes).slice(0, 8);
}

/** The script in a patch archive; refused unless the owner of the key signed it for this very bundle. */
export async function readPatch(bundle: string, archive: Uint8Array, key: string): Promise<string> {
  const entries = unzipSync(archive, { filter: ({ name }) => name === bundle || name === `${bundle}.sig` });
  const { [bundle]: script, [`${bundle}.sig`]: signature } = entries;
  if (!script) throw new Error(`the archive has no entry ${bundle}`);
  if (!signature || !(await isSigned(bundle, script, signature, key)))
    throw new Error("the signature is wrong");
  return strFromU8(script);
}

async function isSigned(bundle: string, script: Uint8Array, signature: Uint8Array, key: string) {
  // Missing in mini-games, and on pages without https.
  const subtle = globalThis.crypto?.subtle;
  if (!subtle) throw new Error("this host can't check signatures");
  const raw = Uint8Array.from(key.match(/../g) ?? [], (digits) => Number.parseInt(digits, 16));
  const publicKey = await subtle.importKey("raw", raw, "Ed25519", false, ["verify"]);
  const head = strToU8(`${bundle}\n`);
  const signed = new Uint8Array(head.length + script.length);
  signed.set(head);
  signed.set(script, head.length);
  return subtle.verify("Ed25519", publicKey, signature as BufferSource, signed);
}
