/*
 * Measures the `Sproto` codec against JSON, and indirectly against protobufjs, which doesn't run
 * here. `compare` times both formats side by side and divides the ratio to JSON by the stored one
 * of protobufjs, so that the speed of the machine largely cancels out.
 */
import { Sproto } from "../src/NetPackage/Net/sproto";
import { bestTimes, inMicros, type Report } from "./timing";

/**
 * The field names must match the keys of the objects passed to `compare`, because the body is
 * encoded by name.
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
 * Built from the index alone, so the packet has the same size in each run. The figures in
 * `PROTOBUF` hold for just this content and have to be measured again if it changes.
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

/** Measured with protobufjs 8.8 for the same packets. Times are relative to JSON. */
const PROTOBUF = {
  Login: { bytes: 64_008, encoding: 0.2, decoding: 0.21 },
  Heartbeat: { bytes: 10, encoding: 0.27, decoding: 0.13 },
};

export default async function (report: Report) {
  const codec = new Sproto(SCHEMA);
  codec.sizeLimit = Infinity;
  const build = codec.attach();
  const utf8 = { encoder: new TextEncoder(), decoder: new TextDecoder() };

  // The type of `name` admits only packets that have figures in `PROTOBUF`.
  const compare = (name: keyof typeof PROTOBUF, type: number, body: object, rounds: number) => {
    const ud = { recvId: 1 };
    const whole = { type, session: 2, ud, [name.toLowerCase()]: body };
    // Encoded once before the timing, as the input for decoding and for the size.
    const ours = build(name, body, 2, ud)!;
    const json = utf8.encoder.encode(JSON.stringify(whole));
    const [encode, encodeJson, decode, decodeJson] = bestTimes(rounds, [
      () => build(name, body, 2, ud),
      () => utf8.encoder.encode(JSON.stringify(whole)),
      () => codec.dispatchRequest(ours),
      () => JSON.parse(utf8.decoder.decode(json)),
    ]);
    const theirs = PROTOBUF[name];
    report(`${name}: encoding time / JSON`, encode / encodeJson, 1, inMicros(encode));
    report(`${name}: decoding time / JSON`, decode / decodeJson, 1, inMicros(decode));
    report(`${name}: bytes / protobufjs`, ours.length / theirs.bytes, undefined, `${ours.length} bytes`);
    // If encoding took half as long as JSON, the login would give 0.5 / 0.2 = 2.5, which means 2.5
    // times as long as protobufjs.
    report(`${name}: encoding time / protobufjs`, encode / encodeJson / theirs.encoding);
    report(`${name}: decoding time / protobufjs`, decode / decodeJson / theirs.decoding);
  };
  compare("Login", 5, login, 20);
  compare("Heartbeat", 0, { reciveId: 12 }, 20_000);
}
