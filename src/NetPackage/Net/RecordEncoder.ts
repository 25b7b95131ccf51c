/*
 * Writes records in sproto's binary form into one growing buffer, where records added one after
 * another lie back to back. `add` passes the record to `lencode`, which writes a word count,
 * 16-bit header words and then the data that doesn't fit into those words. Nested records come
 * back to `lencode` through `encodeElement`. The encoding methods take an offset and return the
 * one after their output. Space must be reserved before each write, and `reserve` may replace both
 * `buffer` and `bytes`, so neither may be kept in a local variable.
 */
import { FieldKind, type SchemaField, type SchemaType } from "./schema";

/** A record that nests deeper is refused: it may contain itself. */
const MAX_DEPTH = 64;

export class RecordEncoder {
  /** Bytes per record. */
  limit = 32768;
  private buffer = new Uint8Array(256);
  private bytes = new DataView(this.buffer.buffer);
  private recordStart = 0;
  private end = 0;

  constructor(private types: ReadonlyMap<string, SchemaType>) {}

  start() {
    this.end = 0;
  }

  add(type: SchemaType, value: object) {
    this.recordStart = this.end;
    // `end` moves only when the whole record has been written. If `lencode` throws, the next
    // record overwrites the partial one, and earlier records stay as they were.
    this.end = this.lencode(type, value, this.end, 0);
  }

  /** Since the last call of `start`. Use the bytes before the next call, which overwrites them. */
  get written() {
    return this.buffer.subarray(0, this.end);
  }

  /** Returns the offset after the record. */
  private lencode(type: SchemaType, value: any, at: number, depth: number): number {
    if (depth > MAX_DEPTH) throw new Error(`records nest too deeply in ${type.name}`);
    // Room for the most header words this type can need, because the number really used is known
    // only after the last field. With `maxn` 14, data starts 30 bytes after `at`.
    const dataStart = at + 2 + 2 * type.maxn;
    this.reserve(dataStart);
    let data = dataStart;
    let word = at + 2;
    let lastTag = -1;
    const fields = type.f;
    for (let i = 0; i < fields.length; i++) {
      const field = fields[i];
      const content = value[field.name];
      if (content === undefined || content === null) continue;
      // One odd word skips a whole run of absent tags, which works only if fields are sorted by
      // tag. If the first field present has tag 20, `absent` is 20 and the word 39.
      const absent = field.tag - lastTag - 1;
      if (absent > 0) {
        this.bytes.setUint16(word, 2 * (absent - 1) + 1, true);
        word += 2;
      }
      lastTag = field.tag;

      let inline = -1;
      if (field.isArray) data = this.encodeArray(field, content, data, depth);
      else if (field.kind === FieldKind.Integer) {
        const integer = toInteger(field, content, 0);
        // The word becomes 2 * (value + 1), as 0 means that the value is in the data part. 32766
        // gives 65534, but 32767 would give 65536, too much for 16 bits.
        if (integer >= 0 && integer < 32767) inline = integer;
        else data = this.encodeInteger(integer, data);
      } else if (field.kind === FieldKind.Boolean) inline = toBit(field, content, 0);
      else data = this.encodeElement(field, this.typeOf(field), content, 0, data, depth);
      this.bytes.setUint16(word, 2 * (inline + 1), true);
      word += 2;
    }
    this.bytes.setUint16(at, (word - at - 2) / 2, true);
    return word === dataStart ? data : this.moveDown(dataStart, data, word);
  }

  /** Over the space that was reserved for fields that the record doesn't have. */
  private moveDown(start: number, end: number, to: number) {
    const size = end - start;
    if (size > 48) this.buffer.copyWithin(to, start, end);
    else for (let i = 0; i < size; i++) this.buffer[to + i] = this.buffer[start + i];
    return to + size;
  }

  private encodeArray(field: SchemaField, list: any, at: number, depth: number) {
    const isKeyed = field.kind === FieldKind.Record && field.key !== undefined;
    if (!Array.isArray(list)) {
      // Only the values of a map are written. Its property names are lost unless the elements hold
      // them in their key field.
      if (!isKeyed || typeof list !== "object") throw wrongKind(field, 0, "array", list);
      list = Object.values(list);
    }
    const start = at + 4;
    this.reserve(start);
    let end = start;
    if (field.kind === FieldKind.Integer) end = this.encodeIntegers(field, list, start);
    else if (field.kind === FieldKind.Boolean) {
      this.reserve(start + list.length);
      for (let i = 0; i < list.length; i++) this.buffer[end++] = toBit(field, list[i], i);
    } else {
      const type = this.typeOf(field);
      for (let i = 0; i < list.length; i++) end = this.encodeElement(field, type, list[i], i, end, depth);
    }
    this.bytes.setUint32(at, end - start, true);
    return end;
  }

  private encodeIntegers(field: SchemaField, list: unknown[], at: number) {
    if (list.length === 0) return at;
    const integers = list.map((value, i) => toInteger(field, value, i));
    // One size byte serves the whole list, so a single long integer widens all elements: three of
    // them take 1 + 3 * 8 = 25 bytes.
    const size = integers.every(isShort) ? 4 : 8;
    this.reserve(at + 1 + size * integers.length);
    this.buffer[at++] = size;
    for (const integer of integers) {
      if (size === 4) this.bytes.setInt32(at, integer, true);
      else this.setLong(at, integer);
      at += size;
    }
    return at;
  }

  private encodeInteger(integer: number, at: number) {
    const size = isShort(integer) ? 4 : 8;
    this.reserve(at + 4 + size);
    this.bytes.setUint32(at, size, true);
    if (size === 4) this.bytes.setInt32(at + 4, integer, true);
    else this.setLong(at + 4, integer);
    return at + 4 + size;
  }

  private setLong(at: number, integer: number) {
    // Two's complement in two halves. For -2 the lower half is stored as fffffffe, and rounding
    // down makes the upper half -1; truncation would make it 0 and the number positive.
    this.bytes.setUint32(at, integer % 2 ** 32, true);
    this.bytes.setInt32(at + 4, Math.floor(integer / 2 ** 32), true);
  }

  /** A text, bytes or a record, preceded by its length. Field values and array elements have the same form. */
  private encodeElement(
    field: SchemaField,
    type: SchemaType | undefined,
    value: any,
    index: number,
    at: number,
    depth: number,
  ) {
    const start = at + 4;
    let end: number;
    if (type) {
      if (typeof value !== "object" || value === null) throw wrongKind(field, index, type.name, value);
      end = this.lencode(type, value, start, depth + 1);
    } else if (typeof value === "string") end = this.encodeText(value, start);
    else if (field.kind === FieldKind.Bytes && typeof value?.length === "number") {
      end = start + value.length;
      this.reserve(end);
      this.buffer.set(value, start);
    } else throw wrongKind(field, index, "string", value);
    // Written last, when the length is known. Encoding the content has already reserved these four
    // bytes too.
    this.bytes.setUint32(at, end - start, true);
    return end;
  }

  private encodeText(text: string, at: number) {
    this.reserve(at + text.length);
    for (let i = 0; i < text.length; i++) {
      const code = text.charCodeAt(i);
      // At the first character beyond ASCII the whole text is encoded again from `at`, over what
      // the loop has written, since its length in bytes now differs from `text.length`.
      if (code > 127) {
        const utf8 = new TextEncoder().encode(text);
        this.reserve(at + utf8.length);
        this.buffer.set(utf8, at);
        return at + utf8.length;
      }
      this.buffer[at + i] = code;
    }
    return at + text.length;
  }

  private typeOf(field: SchemaField) {
    if (field.kind !== FieldKind.Record) return undefined;
    const type = this.types.get(field.element);
    if (!type) throw new Error(`Invalid field type ${field.element}`);
    return type;
  }

  private reserve(end: number) {
    // Measured from the start of the current record: earlier records don't count, but reserved
    // header words do, even if they stay unused.
    if (end - this.recordStart > this.limit) throw new Error("alloc memory more 64k");
    if (end <= this.buffer.length) return;
    let size = this.buffer.length;
    while (size < end) size *= 2;
    const grown = new Uint8Array(size);
    grown.set(this.buffer);
    this.buffer = grown;
    this.bytes = new DataView(grown.buffer);
  }
}

const isShort = (integer: number) => integer === (integer | 0);

function toInteger(field: SchemaField, value: unknown, index: number) {
  // The negated comparison also refuses NaN. Fractions are cut off, so fixed-point values must
  // come already multiplied: 1500 for 1.5.
  if (typeof value !== "number" || !(Math.abs(value) < 2 ** 63))
    throw wrongKind(field, index, "integer", value);
  return Math.trunc(value);
}

function toBit(field: SchemaField, value: unknown, index: number) {
  if (typeof value !== "boolean") throw wrongKind(field, index, "boolean", value);
  return value ? 1 : 0;
}

function wrongKind(field: SchemaField, index: number, expected: string, value: unknown) {
  return new Error(`.${field.name}[${index}] is not an ${expected} (Is a ${typeof value})`);
}
