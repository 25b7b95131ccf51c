/**
 * Zero-packing of whole packets: each group of eight bytes becomes a bitmap of its non-zero bytes, followed by these. A
 * group without zeros begins a run, which continues while groups have at most two zeros. Its groups, up to `MAX_RUN`,
 * are copied unchanged after 0xFF and their number minus one.
 */

const MAX_RUN = 256;

export function pack(input: Uint8Array): Uint8Array<ArrayBuffer> {
  const size = input.length;
  // Maximum size, plus a few bytes that the last group may write beyond the end.
  const output = new Uint8Array(Math.floor((size + 2047) / 2048) * 2 + size + 10);
  let end = 0;
  let run = 0; // where the current run starts in the output
  let groups = 0; // in the current run; 0 if there is none
  for (let at = 0; at < size; at += 8) {
    let bitmap = 0;
    let next = end + 1;
    const count = Math.min(8, size - at);
    for (let i = 0; i < count; i++) {
      const byte = input[at + i];
      output[next] = byte;
      if (byte !== 0) {
        bitmap |= 1 << i;
        next++;
      }
    }
    const filled = next - end - 1;
    if (groups === 0 && filled === 8) {
      run = end;
      output[run] = 0xff;
      end += 2;
    } else if (groups === 0 || filled < 6) {
      output[end] = bitmap;
      end = next;
      groups = 0;
      continue;
    }
    for (let i = 0; i < 8; i++) output[end + i] = i < count ? input[at + i] : 0;
    end += 8;
    output[run + 1] = groups++;
    if (groups === MAX_RUN) groups = 0;
  }
  return output.slice(0, end);
}

/**
 * Appends zeros, which replace what senders omit: a body without fields then reads as an empty record. Returns
 * undefined if the input ends too early.
 */
export function unpack(packed: Uint8Array): Uint8Array | undefined {
  const size = unpackedSize(packed);
  if (size === undefined) return undefined;
  const output = new Uint8Array(size + 8);
  let to = 0;
  for (let at = 0; at < packed.length; ) {
    const bitmap = packed[at++];
    if (bitmap === 0xff) {
      const length = (packed[at++] + 1) * 8;
      output.set(packed.subarray(at, at + length), to);
      at += length;
      to += length;
    } else {
      for (let bits = bitmap, i = to; bits !== 0; bits >>= 1, i++) if (bits & 1) output[i] = packed[at++];
      to += 8;
    }
  }
  return output;
}

/** Computed before allocating, so that a malformed packet can't claim a huge buffer. */
function unpackedSize(packed: Uint8Array) {
  let size = 0;
  let at = 0;
  while (at < packed.length) {
    const bitmap = packed[at++];
    if (bitmap === 0xff) {
      const length = (packed[at++] + 1) * 8;
      // If the packed bytes end too early, `length` is NaN, and any comparison with it is false.
      if (!(at + length <= packed.length)) return undefined;
      at += length;
      size += length;
    } else {
      for (let bits = bitmap; bits !== 0; bits &= bits - 1) at++;
      size += 8;
    }
  }
  // One byte may be missing at the end; it counts as zero.
  return at <= packed.length + 1 ? size : undefined;
}
