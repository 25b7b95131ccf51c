/*
 * Turns a binary message body into plain objects, guided by the schema. `decode` keeps the buffer
 * in the instance, and the private methods pass absolute positions in it to each other. A record
 * starts with a table of 16-bit words, which hold small values or point to length-prefixed data
 * behind the table. Nested records recurse through `readElement` into `ldecode`. Lengths are
 * checked before the data is read, so a malformed message ends in an exception, possibly with
 * `record` partly filled.
 */
import { FieldKind, type SchemaField, type SchemaType } from "./schema";

/** Records that nest deeper are an attempt to exhaust the stack. */
const MAX_DEPTH = 64;

/** Bytes. `TextDecoder` is faster than a loop for longer texts. */
const LONG_TEXT = 32;
/**
 * With `ignoreBOM`, a leading byte order mark stays in the text. Invalid UTF-8 becomes replacement
 * characters instead of throwing.
 */
const utf8 = new TextDecoder("utf-8", { ignoreBOM: true });

/** Reads records: values of the schema's types, such as a message's body. Throws if one is malformed. */
export class RecordDecoder {
  /** Names of the arrays in which decoding failed, innermost first. Logged with the error. */
  brokenLists: string[] = [];
  private bytes: Uint8Array = new Uint8Array(0);

  constructor(private types: ReadonlyMap<string, SchemaType>) {}

  /** Stores the values in `record`. Returns how many bytes the record takes up. */
  decode(type: SchemaType, bytes: Uint8Array, at: number, record: object): number {
    this.bytes = bytes;
    this.brokenLists = [];
    return this.ldecode(type, at, bytes.length, record, 0);
  }

  /**
   * Walks the word table and the data behind it in step. `end` is exclusive.
   */
  private ldecode(type: SchemaType, at: number, end: number, record: any, depth: number): number {
    if (at + 2 > end || depth > MAX_DEPTH) throw new Error(`no record ${type.name}`);
    const bytes = this.bytes;
    const wordsEnd = at + 2 + 2 * this.toword(at);
    let data = wordsEnd;
    if (data > end) throw new Error(`${type.name} is cut short`);
    const fields = type.f;
    // `next` only moves forward, so `type.f` must be sorted by ascending tag.
    let next = 0;
    let tag = -1;
    for (let word = at + 2; word < wordsEnd; word += 2) {
      const content = bytes[word] | (bytes[word + 1] << 8);
      tag++;
      // An odd word skips tags: 5 skips three, one by `tag++` and two here.
      if (content & 1) {
        tag += (content - 1) / 2;
        continue;
      }
      let start = 0;
      // Zero means that the value is in the data part, after its 4-byte length. `data` moves on
      // even if the schema doesn't know the tag; otherwise later fields would read the wrong
      // bytes.
      if (content === 0) {
        if (data + 4 > end) throw new Error(`${type.name} is cut short`);
        start = data + 4;
        data = start + this.todword(data);
        if (data > end) throw new Error(`${type.name} is cut short`);
      }
      while (next < fields.length && fields[next].tag < tag) next++;
      if (next === fields.length || fields[next].tag !== tag) continue;
      const field = fields[next];
      // Inline values are stored as (value + 1) * 2, so 12 means 5 and zero stays free as the
      // marker for data.
      record[field.name] =
        content === 0 ? this.readData(field, start, data, depth) : readInline(field, content / 2 - 1);
    }
    return data - at;
  }

  private readData(field: SchemaField, start: number, end: number, depth: number): unknown {
    if (field.isArray) {
      try {
        return this.decodeArray(field, start, end, depth);
      } catch (error) {
        // Nested arrays add their names while the exception passes outwards, hence the innermost
        // comes first.
        this.brokenLists.push(field.name);
        throw error;
      }
    }
    if (field.kind === FieldKind.Integer) return this.readInteger(field, start, end - start);
    if (field.kind === FieldKind.Boolean) throw new Error(`${field.name}: a boolean of ${end - start} bytes`);
    return this.readElement(field, this.typeOf(field), start, end, depth);
  }

  /**
   * Elements of texts, bytes and records each have their own 4-byte length. With a key, the result
   * is an object instead of a list, and the last of several elements with equal keys wins.
   */
  private decodeArray(field: SchemaField, start: number, end: number, depth: number) {
    if (field.kind === FieldKind.Integer) return this.decodeIntegers(field, start, end);
    if (field.kind === FieldKind.Boolean)
      return Array.from(this.bytes.subarray(start, end), (byte) => byte !== 0);
    const type = this.typeOf(field);
    const list: any[] = [];
    for (let at = start; at < end; ) {
      if (at + 4 > end) throw new Error(`${field.name} is cut short`);
      const elementEnd = at + 4 + this.todword(at);
      if (elementEnd > end) throw new Error(`${field.name} is cut short`);
      list.push(this.readElement(field, type, at + 4, elementEnd, depth));
      at = elementEnd;
    }
    if (!type || field.key === undefined) return list;
    const key = field.key;
    return Object.fromEntries(list.map((element) => [element[key], element]));
  }

  /**
   * The first byte gives the size of each integer: 9 bytes starting with 4 hold two integers. An
   * empty array lacks even that byte.
   */
  private decodeIntegers(field: SchemaField, start: number, end: number) {
    const list: number[] = [];
    if (start === end) return list;
    const size = this.bytes[start];
    if ((size !== 4 && size !== 8) || (end - start - 1) % size !== 0)
      throw new Error(`${field.name} is cut short`);
    for (let at = start + 1; at < end; at += size) list.push(this.readInteger(field, at, size));
    return list;
  }

  private readInteger(field: SchemaField, at: number, size: number) {
    if (size !== 4 && size !== 8) throw new Error(`${field.name}: an integer of ${size} bytes`);
    const low = this.todword(at);
    // Only the high half is signed: for -1 it gives -1 * 2 ** 32 + 4294967295. Beyond 2 ** 53 the
    // result is rounded.
    return (size === 4 ? low | 0 : (this.todword(at + 4) | 0) * 2 ** 32 + low) / field.scale;
  }

  private readElement(
    field: SchemaField,
    type: SchemaType | undefined,
    start: number,
    end: number,
    depth: number,
  ) {
    if (type) {
      const record = {};
      this.ldecode(type, start, end, record, depth + 1);
      return record;
    }
    // `slice` copies the bytes, so the value doesn't share memory with the message.
    return field.kind === FieldKind.Text ? this.readText(start, end) : this.bytes.slice(start, end);
  }

  private readText(start: number, end: number) {
    if (end - start > LONG_TEXT) return utf8.decode(this.bytes.subarray(start, end));
    let text = "";
    for (let at = start; at < end; at++) {
      const code = this.bytes[at];
      // A non-ASCII byte belongs to a longer sequence, so the whole text is decoded anew.
      if (code > 127) return utf8.decode(this.bytes.subarray(start, end));
      text += String.fromCharCode(code);
    }
    return text;
  }

  private typeOf(field: SchemaField) {
    if (field.kind !== FieldKind.Record) return undefined;
    const type = this.types.get(field.element);
    if (!type) throw new Error(`${field.name}: no type ${field.element}`);
    return type;
  }

  private toword(at: number) {
    return this.bytes[at] | (this.bytes[at + 1] << 8);
  }

  private todword(at: number) {
    const bytes = this.bytes;
    // `>>> 0` keeps the length unsigned. As a negative number, it would pass the checks against
    // `end` and move the position backwards.
    return (bytes[at] | (bytes[at + 1] << 8) | (bytes[at + 2] << 16) | (bytes[at + 3] << 24)) >>> 0;
  }
}

/**
 * Only single integers and booleans fit into a word; other kinds must come as data.
 */
function readInline(field: SchemaField, value: number) {
  if (!field.isArray) {
    if (field.kind === FieldKind.Integer) return value / field.scale;
    if (field.kind === FieldKind.Boolean) return value !== 0;
  }
  throw new Error(`error field(${field.name}) type:${field.type}`);
}
