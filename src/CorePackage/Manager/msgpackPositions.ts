import { decode } from "@msgpack/msgpack";

/**
 * For the types 0xc0 to 0xdf. `FIXED`: bytes of fixed content after the type byte. `COUNTED`: bytes that hold the
 * length, for types of variable length.
 */
const FIXED = [
  0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 4, 8, 1, 2, 4, 8, 1, 2, 4, 8, 2, 3, 5, 9, 17, 0, 0, 0, 0, 0, 0, 0,
];
const COUNTED = [
  0, 0, 0, 0, 1, 2, 4, 1, 2, 4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 4, 2, 4, 2, 4,
];
const EXTENSIONS = 0xc7;
const LISTS = 0xdc;
const MAPS = 0xde;

export function endOfValue(bytes: Uint8Array, at: number) {
  for (let values = 1; values > 0; values--) {
    const type = bytes[at++]!;
    if (type < 0x80 || type >= 0xe0) continue;
    if (type < 0x90) values += 2 * (type & 15);
    else if (type < 0xa0) values += type & 15;
    else if (type < 0xc0) at += type & 31;
    else {
      const digits = COUNTED[type - 0xc0]!;
      const count = readNumber(bytes, at, digits);
      at += digits + FIXED[type - 0xc0]!;
      if (type >= MAPS) values += 2 * count;
      else if (type >= LISTS) values += count;
      else at += type >= EXTENSIONS && type < EXTENSIONS + 3 ? count + 1 : count;
    }
  }
  return at;
}

/** Where each key's value begins; undefined if the bytes aren't a map. */
export function indexMap(bytes: Uint8Array): Record<string, number> | undefined {
  const type = bytes[0]!;
  const isShort = type >= 0x80 && type < 0x90;
  if (!isShort && (type < MAPS || type >= 0xe0)) return undefined;
  const digits = isShort ? 0 : COUNTED[type - 0xc0]!;
  const index: Record<string, number> = Object.create(null);
  let key = 1 + digits;
  for (let left = isShort ? type & 15 : readNumber(bytes, 1, digits); left > 0; left--) {
    const value = endOfValue(bytes, key);
    index[readKey(bytes, key, value)] = value;
    key = endOfValue(bytes, value);
  }
  return index;
}

/** Most keys are short texts of digits; reading them as numbers is much faster than decoding text. */
function readKey(bytes: Uint8Array, start: number, end: number) {
  let number = 0;
  const isShortText = bytes[start]! >= 0xa0 && bytes[start]! < 0xc0;
  for (let at = start + 1; isShortText && at < end; at++) {
    const digit = bytes[at]! - ZERO;
    if (digit < 0 || digit > 9 || (at === start + 1 && digit === 0 && end > at + 1)) break;
    number = number * 10 + digit;
    if (at === end - 1 && number <= MAX_INDEX) return number;
  }
  return String(decode(bytes.subarray(start, end)));
}

const ZERO = 0x30;
const MAX_INDEX = 2 ** 31;

function readNumber(bytes: Uint8Array, at: number, digits: number) {
  let number = 0;
  for (let end = at + digits; at < end; at++) number = number * 256 + bytes[at]!;
  return number;
}
