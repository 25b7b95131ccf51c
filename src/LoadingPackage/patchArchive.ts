/*
 * Takes a script out of a zip archive and returns its text only if its signature fits. The archive
 * is unpacked in memory, then the entry named like the bundle is checked against the one with
 * `.sig` added; a missing entry or a wrong signature throws.
 */
import { strFromU8, strToU8, Unzip, UnzipInflate } from "fflate";
import nacl from "tweetnacl";

/** When unpacked. */
const MAX_PATCH_BYTES = 2_000_000;
const CHUNK_BYTES = 1024;
const MAX_ENTRIES = 100;

export function readPatch(bundle: string, archive: Uint8Array, key: string): string {
  const entries = unpack(archive);
  const [script, signature] = [entries.get(bundle), entries.get(`${bundle}.sig`)];
  if (!script) throw new Error(`the archive has no entry ${bundle}`);
  if (!signature || !isSigned(bundle, script, signature, key)) throw new Error("the signature is wrong");
  return strFromU8(script);
}

/** Piece by piece, up to a limit: the archive isn't verified yet, so its stated sizes can't be trusted. */
function unpack(archive: Uint8Array) {
  const entries = new Map<string, Uint8Array>();
  // One buffer for all entries, so the limit applies to their total; the map holds views into it,
  // not copies.
  const unpacked = new Uint8Array(MAX_PATCH_BYTES);
  let [used, count] = [0, 0];
  const reader = new Unzip((entry) => {
    if (++count > MAX_ENTRIES) throw new Error("the archive has too many entries");
    const start = used;
    entry.ondata = (error, bytes, isLast) => {
      if (error) throw error;
      if (used + bytes.length > unpacked.length) throw new Error("the archive holds too much");
      unpacked.set(bytes, used);
      used += bytes.length;
      if (isLast) entries.set(entry.name, unpacked.subarray(start, used));
    };
    entry.start();
  });
  // Without this, fflate's `Unzip` reads only entries stored uncompressed.
  reader.register(UnzipInflate);
  for (let at = 0; at < archive.length; at += CHUNK_BYTES)
    reader.push(archive.subarray(at, at + CHUNK_BYTES), at + CHUNK_BYTES >= archive.length);
  return entries;
}

/** With a library, because mini-games and pages without https have no Web Crypto API. */
function isSigned(bundle: string, script: Uint8Array, signature: Uint8Array, key: string) {
  const publicKey = Uint8Array.from(key.match(/../g) ?? [], (digits) => Number.parseInt(digits, 16));
  // The signature covers the bundle's name too, so it doesn't fit the same script under another
  // name.
  const head = strToU8(`${bundle}\n`);
  const signed = new Uint8Array(head.length + script.length);
  signed.set(head);
  signed.set(script, head.length);
  // The length comes first because tweetnacl throws on a signature of another size instead of
  // returning false.
  return (
    signature.length === nacl.sign.signatureLength && nacl.sign.detached.verify(signed, signature, publicKey)
  );
}
