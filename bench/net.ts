/*
 * Measures the `Sproto` codec with a large login packet and a tiny heartbeat. `compare` encodes a
 * packet once in each format, which gives the sizes and the input for decoding, and then lets
 * `race` time six operations. Only the ratios to JSON have a limit; those to protobufjs are just
 * printed.
 */
import protobuf from "protobufjs";
import { Sproto } from "../src/NetPackage/Net/sproto";
import type { Report } from "./Report";
import { inMicros, race } from "./timing";

/**
 * In a field the number is its tag, and `*` marks an array. The number after `Login` and
 * `Heartbeat` is the type, which the calls of `compare` repeat for the header of the other two
 * formats.
 */
const SCHEMA = `
.Package { type 0 : integer session 1 : integer ud 2 : ud }
.ud { recvId 2 : integer }
.Attribute { type 0 : integer value 1 : integer }
.Item {
  id 0 : integer
  code 1 : integer
  amount 2 : integer
  level 3 : integer
  locked 4 : boolean
  quality 5 : integer
  attributes 6 : *Attribute
  maker 7 : string
}
Heartbeat 0 { request { reciveId 0 : integer } response { sendId 0 : integer } }
Login 5 { request { name 0 : string level 1 : integer items 2 : *Item } }
`;

/**
 * Field numbers start at 1 in protobuf, so each is one higher than its tag above: `maker` has 8
 * instead of 7. `Package` holds the body under the message's name in lower case.
 */
const MESSAGES = `
syntax = "proto3";
message Attribute { int32 type = 1; int64 value = 2; }
message Item {
  int64 id = 1; int32 code = 2; int32 amount = 3; int32 level = 4; bool locked = 5; int32 quality = 6;
  repeated Attribute attributes = 7; string maker = 8;
}
message Extension { int32 recvId = 3; }
message Package { int32 type = 1; int32 session = 2; Extension ud = 3; Login login = 4; Heartbeat heartbeat = 5; }
message Login { string name = 1; int32 level = 2; repeated Item items = 3; }
message Heartbeat { int32 reciveId = 1; }
`;

/**
 * Everything follows from the index: item 10 has code 20,010 and amount 11, is locked and has a
 * maker.
 */
const login = {
  name: "traveller",
  level: 87,
  items: Array.from({ length: 2000 }, (_, i) => ({
    id: 100_000 + i,
    code: 20_000 + (i % 700),
    amount: 1 + (i % 99),
    level: i % 60,
    locked: i % 5 === 0,
    quality: i % 8,
    attributes: [
      { type: 1, value: 1200 + i * 37 },
      { type: 4, value: 90 + i },
    ],
    maker: i % 10 === 0 ? "the smith" : "",
  })),
};

/** The codec against JSON text and protobufjs: whole packets with the same header and body. */
export default async function (report: Report) {
  const codec = new Sproto(SCHEMA);
  codec.sizeLimit = Infinity;
  const build = codec.attach();
  const proto = protobuf.parse(MESSAGES).root;
  const utf8 = { encoder: new TextEncoder(), decoder: new TextDecoder() };

  const Package = proto.lookupType("Package");

  const compare = (name: string, type: number, body: object, rounds: number) => {
    const ud = { recvId: 1 };
    // For the login this is `{ type: 5, session: 2, ud, login: body }`; `build` gets the same
    // session and `ud` as arguments.
    const whole = { type, session: 2, ud, [name.toLowerCase()]: body };
    const ours = build(name, body, 2, ud)!;
    const json = utf8.encoder.encode(JSON.stringify(whole));
    const theirs = Package.encode(whole).finish();
    // The names must stay in the order of the functions below, or the ratios would mix up the
    // formats.
    const [encode, encodeJson, encodeProto, decode, decodeJson, decodeProto] = race(rounds, [
      () => build(name, body, 2, ud),
      () => utf8.encoder.encode(JSON.stringify(whole)),
      () => Package.encode(whole).finish(),
      () => codec.dispatchRequest(ours),
      () => JSON.parse(utf8.decoder.decode(json)),
      () => Package.decode(theirs),
    ]);
    report(`${name}: encoding time / JSON`, encode / encodeJson, 1, inMicros(encode));
    report(`${name}: decoding time / JSON`, decode / decodeJson, 1, inMicros(decode));
    // `undefined` skips the limit, so that a note can still follow.
    report(`${name}: bytes / protobufjs`, ours.length / theirs.length, undefined, `${ours.length} bytes`);
    report(`${name}: encoding time / protobufjs`, encode / encodeProto);
    report(`${name}: decoding time / protobufjs`, decode / decodeProto);
  };
  // The heartbeat is tiny, so it gets a thousand times as many rounds.
  compare("Login", 5, login, 20);
  compare("Heartbeat", 0, { reciveId: 12 }, 20_000);
}
