/** Bytes. */
const HEAD = 12;
const PROFILE = "ICCP";
const FEATURES = "VP8X";
const HAS_PROFILE = 0x20;

/**
 * It is the standard sRGB profile, which is also the default. Canvases add it to every picture, where it would cost
 * half a kilobyte, and time on each phone.
 */
export function withoutProfile(file: Uint8Array): Uint8Array {
  const chunks: Uint8Array[] = [];
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  for (let start = HEAD, end: number; start < file.length; start = end) {
    const size = view.getUint32(start + 4, true);
    end = start + 8 + size + (size % 2);
    const chunk = file.slice(start, end);
    const name = String.fromCharCode(...chunk.subarray(0, 4));
    if (name === FEATURES) chunk[8] &= ~HAS_PROFILE;
    if (name !== PROFILE) chunks.push(chunk);
  }
  const bare = new Uint8Array(Buffer.concat([file.subarray(0, HEAD), ...chunks]));
  new DataView(bare.buffer).setUint32(4, bare.length - 8, true);
  return bare;
}
