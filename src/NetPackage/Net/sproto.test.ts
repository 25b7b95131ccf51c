/*
 * Checks the codec from single records up to whole packets, mostly by comparing exact bytes and
 * then decoding them again. The tests go from the record layout to the packing of zero bytes, then
 * to requests and replies matched by session, and end with damaged and deeply nested input. Where
 * both ends of a connection matter, a second `Sproto` with the same schema plays the server.
 * Errors are expected in the console and not as exceptions, so `console.error` is replaced before
 * each test and its calls are examined.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { type IncomingReply, type IncomingRequest, Sproto } from "./sproto";
import { pack, unpack } from "./zeroPacking";

/**
 * `Value` has a field for each way of encoding, with tags missing between 9 and 12 and between 12
 * and 20 so that header words must skip them. The comments, the irregular first line and the tags
 * out of order are input for the parser as well. `Digit2` isn't recognised as a type, because type
 * names may contain only letters and underscores.
 */
const SCHEMA = `
##*## head
.Package { type 0 : integer session 1 : integer ud 2 : ud }
.ud { repError 0 : integer  repErrorStr 1 : string  recvId 2 : integer }
.Value {
  int 0 : integer       # inline or not
  flag 1 : boolean
  text 3 : string       # declared before a lower tag
  mailId 2 : string
  price 4 : integer(3)
  ints 5 : *integer
  flags 6 : *boolean
  texts 7 : *string
  list 8 : *Pair
  map 9 : *Pair(id)
  raw 12 : binary
  self 20 : Value
}
.Pair { id 0 : integer name 1 : string }
.Digit2 { id 0 : integer }
.Short { int 0 : integer }
Heartbeat 0 { request { reciveId 0 : integer } response { sendId 0 : integer } }
Notice 7 { request { text 0 : string } }
Ping 8 { }
Ask 9 { request { } response { value 0 : Value } }
`;

const hex = (bytes?: Uint8Array) =>
  bytes && Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join(" ");
const bytes = (text: string) => Uint8Array.from(text.split(" "), (byte) => Number.parseInt(byte, 16));
/**
 * Consecutive bytes starting at `from`. With the default there are no zeros among them, so eight
 * of them fill a group in the packing tests.
 */
const range = (count: number, from = 1) => Uint8Array.from({ length: count }, (_, i) => from + i);

let codec: Sproto;
let log: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  // Pending sessions and a changed `sizeLimit` stay with the codec, so each test needs a new one.
  codec = new Sproto(SCHEMA);
  log = vi.spyOn(console, "error").mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());
const logged = () => log.mock.calls.map((line: unknown[]) => line.join(" ")).join("\n");

describe("encoding and decoding records", () => {
  // Each row gives a value and its bytes, in little-endian order. For `flag: true` the count is 2:
  // the word 1 skips tag 0, and 4 is 2 * (1 + 1). In the row with the long integer, 9 skips the
  // tags 0 to 4, the word 0 refers to the data part, and 0x19 is the length of 25 bytes: one for
  // the element size and three times eight.
  test.each<[string, object, string]>([
    ["inline integer", { int: 32766 }, "01 00 fe ff"],
    ["first integer with a data part", { int: 32767 }, "01 00 00 00 04 00 00 00 ff 7f 00 00"],
    ["negative integer", { int: -1 }, "01 00 00 00 04 00 00 00 ff ff ff ff"],
    ["smallest short", { int: -(2 ** 31) }, "01 00 00 00 04 00 00 00 00 00 00 80"],
    ["first long", { int: 2 ** 31 }, "01 00 00 00 08 00 00 00 00 00 00 80 00 00 00 00"],
    ["negative long", { int: -(2 ** 31) - 1 }, "01 00 00 00 08 00 00 00 ff ff ff 7f ff ff ff ff"],
    ["booleans are inline", { flag: true }, "02 00 01 00 04 00"],
    [
      "tags in order, whatever the declaration",
      { text: "b", mailId: Uint8Array.of(97) },
      "03 00 03 00 00 00 00 00 01 00 00 00 61 01 00 00 00 62",
    ],
    [
      "a long integer widens the whole list",
      { ints: [1, -2, 2 ** 40] },
      "02 00 09 00 00 00 19 00 00 00 08 01 00 00 00 00 00 00 00 fe ff ff ff ff ff ff ff 00 00 00 00 00 01 00 00",
    ],
    ["empty list", { ints: [] }, "02 00 09 00 00 00 00 00 00 00"],
    [
      "text lengths count bytes",
      { texts: ["ab", "中"] },
      "02 00 0d 00 00 00 0d 00 00 00 02 00 00 00 61 62 03 00 00 00 e4 b8 ad",
    ],
    ["nested record", { self: { flag: false } }, "02 00 27 00 00 00 06 00 00 00 02 00 01 00 02 00"],
  ])("%s", (_case, value, expected) => {
    const encoded = codec.encode("Value", value);
    expect(hex(encoded)).toBe(expected);
    expect(codec.decode("Value", encoded!)).toEqual(value);
  });

  // The text alone takes 200 * 21 = 4,200 bytes, far more than the encoder's first 256. Its
  // leading U+FEFF must survive, although text decoders drop it by default. `map` is written as a
  // plain list and gets its property names back from each `id`.
  test("a record with all fields is decoded unchanged, even if the buffer has to grow halfway", () => {
    const value = {
      int: 2 ** 53 - 1,
      flag: false,
      mailId: Uint8Array.of(0, 255, 128, 10),
      text: "\uFEFFZwölf 中文 😀".repeat(200),
      ints: Array.from({ length: 300 }, (_, i) => 7 - i * 9),
      flags: [true, false],
      texts: ["", "ß", "x".repeat(40)],
      list: [{ id: 1 }, {}, { name: "c" }],
      map: { 3: { id: 3, name: "three" }, 11: { id: 11 } },
      raw: range(9),
      self: { self: { int: 5 } },
    };
    expect(codec.decode("Value", codec.encode("Value", value)!)).toEqual(value);
  });

  // 1500 fits into its header word while 65536 needs the data part, so the division by 1000 is
  // checked on both paths.
  test("fixed-point numbers are divided only when they are decoded", () => {
    expect(codec.decode("Value", codec.encode("Value", { price: 1500 })!)).toEqual({ price: 1.5 });
    expect(codec.decode("Value", codec.encode("Value", { price: 2 ** 16 })!)).toEqual({ price: 65.536 });
  });

  test("if two elements of a keyed array have the same key, the later one wins, whatever the key", () => {
    const names = new Sproto(".Pair { id 0 : string n 1 : integer } .List { all 0 : *Pair(id) }");
    const all = [
      { id: "a", n: 1 },
      { id: "a", n: 2 },
      { id: "__proto__", n: 3 },
    ];
    // `Object.entries` lists own properties only. An ordinary assignment to `__proto__` would
    // change the prototype instead, and the entry would be missing here.
    const map = names.decode("List", names.encode("List", { all })!).all;
    expect(Object.entries(map)).toEqual([
      ["a", all[1]],
      ["__proto__", all[2]],
    ]);
  });

  test("a client with an older schema skips unknown fields", () => {
    const older = new Sproto(".Value { int 0 : integer raw 12 : binary }");
    // The older schema knows only the tags 0 and 12. To find `raw`, the decoder must step over the
    // data of `text` and `ints` by their lengths, and 70000 is too large for its header word, so
    // that the data part starts with a known field.
    const encoded = codec.encode("Value", { int: 70000, text: "new", ints: [1], raw: range(2) })!;
    expect(older.decode("Value", encoded)).toEqual({ int: 70000, raw: range(2) });
  });

  test.each<[string, string, object, string]>([
    ["a text for a number", "Value", { int: "5" }, ".int[0] is not an integer (Is a string)"],
    ["NaN for a number", "Value", { int: Number.NaN }, ".int[0] is not an integer"],
    ["a wrong element", "Value", { texts: ["a", 5] }, ".texts[1] is not an string"],
    ["a record for a list", "Value", { list: {} }, ".list[0] is not an array"],
    ["an unknown type", "Nobody", {}, "Invalid field type Nobody"],
    ["a type with a digit in its name", "Digit2", {}, "Invalid field type Digit2"],
    ["a record beyond the limit", "Value", { text: "x".repeat(32768) }, "alloc memory more 64k"],
  ])("encoding %s logs an error, and the next record is encoded correctly", (_case, type, value, line) => {
    expect(codec.encode(type, value)).toBeUndefined();
    expect(logged()).toContain(line);
    // A failed record must leave nothing behind. The word 4 is 2 * (1 + 1), the inline form of 1.
    expect(hex(codec.encode("Short", { int: 1 }))).toBe("01 00 04 00");
  });

  test("encoding a circular record logs an error", () => {
    const circular: any = {};
    circular.self = circular;
    // Without a size limit, only the limit on nesting can end the recursion.
    codec.sizeLimit = Infinity;
    expect(codec.encode("Value", circular)).toBeUndefined();
    expect(logged()).not.toBe("");
  });

  test("with the size limit lifted, records of any size can be encoded", () => {
    codec.sizeLimit = Infinity;
    const value = { text: "x".repeat(1_000_000) };
    expect(codec.decode("Value", codec.encode("Value", value)!)).toEqual(value);
  });
});

describe("packing and unpacking bytes", () => {
  // Packing takes eight bytes at a time. A mask byte has a bit for each byte that isn't zero, the
  // lowest for the first, and those bytes follow: 1, 0, 2 becomes 05 01 02. A group without zeros
  // starts a run: ff, the number of groups minus one, then the groups unchanged. Groups with six
  // or seven such bytes are taken into a run that has begun, but don't begin one.
  test.each<[string, Uint8Array, string]>([
    [
      "a heartbeat",
      bytes("03 00 02 00 06 00 00 00 06 00 00 00 02 00 03 00 04 00 01 00 04 00"),
      "15 03 02 06 51 06 02 03 15 04 01 04",
    ],
    ["a raw run and a short rest", Uint8Array.of(...range(16), 1, 0, 2), `ff 01 ${hex(range(16))} 05 01 02`],
    ["zeros", new Uint8Array(17), "00 00 00"],
    [
      "six bytes join a run, five don't",
      Uint8Array.of(...range(8), 0, 0, ...range(6), 0, 0, 0, ...range(5)),
      `ff 01 ${hex(range(8))} 00 00 ${hex(range(6))} f8 ${hex(range(5))}`,
    ],
    ["six bytes start no run", Uint8Array.of(0, 0, ...range(6)), `fc ${hex(range(6))}`],
    [
      "after a short group a new run begins",
      Uint8Array.of(...range(8), 1, 0, 0, 0, 0, 0, 0, 0, ...range(8)),
      `ff 00 ${hex(range(8))} 01 01 ff 00 ${hex(range(8))}`,
    ],
    ["a run is padded to eight bytes", range(15), `ff 01 ${hex(range(15))} 00`],
  ])("%s", (_case, input, expected) => {
    expect(hex(pack(input))).toBe(expected);
    // Unpacking yields whole groups of eight, so the padding after the input is cut off before
    // comparing.
    expect(unpack(pack(input))!.subarray(0, input.length)).toEqual(input);
  });

  // The input has 300 full groups and three more bytes. The first run takes 2 + 256 * 8 = 2050
  // bytes, so the second starts there, and its count byte is 43 for the remaining 44 groups. The
  // last three bytes form a group of their own with mask 07.
  test("an uncompressed run holds at most 256 groups", () => {
    const input = new Uint8Array(300 * 8 + 3).fill(7);
    const packed = pack(input);
    expect([packed[0], packed[1], packed[2050], packed[2051]]).toEqual([255, 255, 255, 43]);
    expect(hex(packed.subarray(2052 + 44 * 8))).toBe("07 07 07 07");
    expect(unpack(packed)!.subarray(0, input.length)).toEqual(input);
  });

  // The mask 03 announces two bytes and 07 three. One byte missing at the end is tolerated as a
  // zero; with two missing, the input is refused.
  test.each([
    ["a run without its bytes", "ff 01 01 02 03", undefined],
    ["a run without its count", "ff", undefined],
    ["two bytes missing", "07 01", undefined],
    ["one byte missing counts as zero", "03 01", "01 00 00 00 00 00 00 00"],
  ])("%s", (_case, packed, expected) => {
    expect(hex(unpack(bytes(packed))?.subarray(0, 8))).toBe(expected);
  });
});

describe("encoding and decoding packets", () => {
  test("a request and its reply are decoded as they were encoded", () => {
    const server = new Sproto(SCHEMA);
    const packet = codec.attach()("Heartbeat", { reciveId: 1 }, 2, { recvId: 1 })!;
    // Unpacked, these are the 22 bytes of the heartbeat in the packing tests: a `Package` with
    // type 0, session 2 and `ud`, directly followed by the request `01 00 04 00`.
    expect(hex(packet)).toBe("15 03 02 06 51 06 02 03 15 04 01 04");

    const request = server.dispatchRequest(packet);
    expect(request).toMatchObject({ name: "Heartbeat", result: { reciveId: 1 }, ud: { recvId: 1 } });
    const reply = request.response!({ sendId: 9 })!;
    // Each added zero unpacks to eight zero bytes, which the decoder must ignore after the body.
    const padded = Uint8Array.of(...reply, 0, 0, 0);
    expect(codec.dispatch(padded)).toEqual({ replay: "RESPONSE", session: 2, result: { sendId: 9 } });
    // The first reply has used up the session, so the same reply is refused the second time.
    expect(codec.dispatch(reply)).toBeUndefined();
    expect(logged()).toBe("Unknown session 2");
  });

  test("an error reply needs no body; a message without response type has none", () => {
    const send = codec.attach();
    const error = { repError: 12, repErrorStr: "full" };
    const ask = new Sproto(SCHEMA).dispatchRequest(send("Ask", undefined, 3)!);
    expect(codec.dispatch(ask.response!(undefined, error)!)).toMatchObject({ session: 3, ud: error });
    const ping = new Sproto(SCHEMA).dispatchRequest(send("Ping", undefined, 4)!);
    const { result } = codec.dispatch(ping.response!()!) as IncomingReply;
    expect(result).toBeUndefined();
  });

  test("a push, with and without a reply expected", () => {
    const server = new Sproto(SCHEMA).attach();
    const push = codec.dispatch(server("Notice", { text: "hi" })!) as IncomingRequest;
    expect(push).toMatchObject({ replay: "REQUEST", name: "Notice", result: { text: "hi" } });
    // `Notice` was sent without a session, so there is nothing to reply to. `Ask` below has
    // session 5 and gets a `response` function.
    expect(push.response).toBeUndefined();
    expect((codec.dispatch(server("Ask", {}, 5)!) as IncomingRequest).response).toBeTypeOf("function");
  });

  test("messages that can't be encoded or decoded log an error", () => {
    const send = codec.attach();
    expect(send("Nothing")).toBeUndefined();
    // The body can't be encoded, so session 6 must not be registered either; the reply to it below
    // is reported as unknown.
    expect(send("Notice", { text: 5 }, 6)).toBeUndefined();
    expect(codec.dispatch(codec.pencode("Package", {})!)).toBeUndefined();
    expect(codec.dispatch(codec.pencode("Package", { session: 6 })!)).toBeUndefined();
    expect(codec.dispatch(codec.pencode("Package", { type: 99 })!)).toBeUndefined();
    expect(logged().split("\n")).toEqual([
      "can't found Nothing",
      ".text[0] is not an string (Is a number)",
      "session not found",
      "Unknown session 6",
      "decode error no message 99",
    ]);
  });
});

test("10,000 malformed packets: none throws or allocates too much memory, and all failures are logged", () => {
  const random = generator(20260);
  const below = (limit: number) => Math.floor(random() * limit);
  // A schema with the same tags but other types, and with tags that the decoder doesn't know.
  const otherSchema = new Sproto(
    SCHEMA.replace("*integer", "string")
      .replace("*Pair(id)", "*integer")
      .replace("flag 1 : boolean", "flag 1 : Pair")
      .replace("texts 7", "texts 300")
      .replace("self 20 : Value", "self 20 : *boolean"),
  );
  const good = {
    int: 1e6,
    text: "Wölfe",
    ints: [1, 2, 2 ** 40],
    flags: [true],
    texts: ["a", "bc"],
    list: [{ id: 1 }],
    map: [{ id: 2, name: "b" }],
  };
  const odd = {
    int: 5,
    flag: { id: 5 },
    ints: "not a list",
    texts: ["a"],
    map: [1, 2, 3],
    self: [true, false],
  };
  const build = codec.attach();
  const packet = new Sproto(SCHEMA).dispatchRequest(build("Ask", {}, 1)!).response!({ value: good })!;
  const strange = otherSchema.dispatchRequest(build("Ask", {}, 1)!).response!({ value: odd })!;
  const plain = unpack(packet)!;

  // Five kinds, used in turn: a truncated packet, up to four flipped bits, an overwritten 32-bit
  // number that may hit a length, random bytes, and a well-formed reply from the other schema.
  // Combining two random numbers with `&` leaves each bit set in a quarter of cases, which makes
  // zeros and sparse masks more frequent.
  const malformed = [
    () => packet.slice(0, below(packet.length)),
    () => {
      const flipped = packet.slice();
      for (let n = 1 + below(4); n > 0; n--) flipped[below(flipped.length)] ^= 1 << below(8);
      return flipped;
    },
    () => {
      const wild = plain.slice();
      new DataView(wild.buffer).setUint32(
        below(wild.length - 4),
        [0xffffffff, 0x7fffffff, 0x10000, below(200)][below(4)],
        true,
      );
      return pack(wild);
    },
    () => Uint8Array.from({ length: below(300) }, () => below(256) & below(256)),
    () => strange,
  ];
  let failed = 0;
  for (let i = 0; i < 10_000; i++) {
    // Registers session 1 again, since a decoded reply uses it up. Otherwise later packets would
    // fail at the session and never reach the decoding of the body.
    build("Ask", {}, 1);
    const bad = malformed[i % malformed.length]();
    log.mockClear();
    const result = codec.dispatch(bad);
    if (!result) {
      failed++;
      expect(log).toHaveBeenCalled();
    }
    // One packed byte can stand for at most eight zeros, so the output is bounded by the input,
    // whatever the run counts claim.
    expect(unpack(bad)?.length ?? 0).toBeLessThanOrEqual(8 * bad.length + 8);
    expect(JSON.stringify(result ?? "").length).toBeLessThan(200 + 40 * bad.length);
  }
  // Some changes still leave a readable packet. More than half must fail, or the loop would hardly
  // test the handling of errors.
  expect(failed).toBeGreaterThan(5_000);
});

test("a packet of deeply nested records doesn't exhaust the stack", () => {
  const levels = 50_000;
  // Ten bytes per level: the word count 2, a skip word, a field word left at 0, and a 32-bit
  // length that covers all the levels inside. The innermost length is 0.
  const nested = new DataView(new ArrayBuffer(levels * 10));
  for (let i = 0; i < levels; i++) {
    nested.setUint16(i * 10, 2, true);
    nested.setUint16(i * 10 + 2, 39, true); // skips to the field with tag 20, which holds a nested record of the same type
    nested.setUint32(i * 10 + 6, (levels - i - 1) * 10, true);
  }
  expect(codec.decode("Value", new Uint8Array(nested.buffer))).toBeUndefined();
  expect(logged()).toContain("decode error");
});

/** Mulberry32, a seeded random generator: each run gets the same packets. */
function generator(seed: number) {
  return () => {
    // The state is kept in `seed` between calls, and `| 0` holds it to 32 bits.
    seed = (seed + 0x6d2b79f5) | 0;
    let t = Math.imul(seed ^ (seed >>> 15), 1 | seed);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    // `>>> 0` makes the number unsigned, so the result is at least 0 and below 1. `below(limit)`
    // therefore never returns `limit` itself.
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}
