import { strFromU8, strToU8, unzipSync } from "fflate";
import { md5 } from "js-md5";
import nacl from "tweetnacl";

/** Whether a download is what its name says: names are made from the first digits of their file's digest. */
export function isComplete(file: string, bytes: Uint8Array) {
  return /([0-9a-f]{8})\.\w+$/.exec(file)?.[1] === md5(bytes).slice(0, 8);
}

/** The script in a patch archive; refused unless the owner of the key signed it for this very bundle. */
export function readPatch(bundle: string, archive: Uint8Array, key: string): string {
  const entries = unzipSync(archive, { filter: ({ name }) => name === bundle || name === `${bundle}.sig` });
  const { [bundle]: script, [`${bundle}.sig`]: signature } = entries;
  if (!script) throw new Error(`the archive has no entry ${bundle}`);
  if (!signature || !isSigned(bundle, script, signature, key)) throw new Error("the signature is wrong");
  return strFromU8(script);
}

/** Checked by our own means: mini-games and pages without https have no cryptography of the host's. */
function isSigned(bundle: string, script: Uint8Array, signature: Uint8Array, key: string) {
  const publicKey = Uint8Array.from(key.match(/../g) ?? [], (digits) => Number.parseInt(digits, 16));
  const head = strToU8(`${bundle}\n`);
  const signed = new Uint8Array(head.length + script.length);
  signed.set(head);
  signed.set(script, head.length);
  return (
    signature.length === nacl.sign.signatureLength && nacl.sign.detached.verify(signed, signature, publicKey)
  );
}
