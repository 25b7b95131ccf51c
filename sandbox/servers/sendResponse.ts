import { createHash } from "node:crypto";
import { createReadStream, existsSync, statSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
import { pipeline } from "node:stream/promises";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import { MINUTE_MS } from "./core/time";
import type { WebResponse } from "./http";

/** Bytes below which packing saves nothing worth the while. */
const SMALL = 1000;
/** Pictures and sounds are packed already. */
const PACKED = /^(image\/(?!svg)|audio\/)/;
/** Of 11; the last two take twenty times as long. */
const EFFORT = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };
/** Who reads nothing of an answer for so long has gone. */
const LONGEST_PAUSE = MINUTE_MS;

/** The better one first. */
const PACKERS = Object.entries({
  br: (bytes: Uint8Array) => promisify(brotliCompress)(bytes, EFFORT),
  gzip: (bytes: Uint8Array) => promisify(gzip)(bytes),
});

/** Each file is packed once, however many ask for it, until it changes. */
const packedFiles = new Map<string, { tag?: string; bytes: Promise<Uint8Array> }>();

/** Sends an answer as a web server would: packed if the asker can unpack it, and no file twice. */
export async function sendResponse(request: IncomingMessage, response: ServerResponse, answer: WebResponse) {
  const { status, type = "application/octet-stream", file, isForever } = answer;
  response.setTimeout(LONGEST_PAUSE);
  response.setHeader("content-type", type);
  response.setHeader("cache-control", isForever ? "max-age=31536000, immutable" : "no-cache");
  response.setHeader("vary", "accept-encoding");
  const tag = file && !isForever ? `W/"${createHash("md5").update(answer.body).digest("hex")}"` : undefined;
  if (tag) {
    response.setHeader("etag", tag);
    if (request.headers["if-none-match"] === tag) return void response.writeHead(304).end();
  }
  const known = request.headers["accept-encoding"]?.split(/\s*,\s*/) ?? [];
  const size = file ? statSync(file).size : answer.body.length;
  const packer = size >= SMALL && !PACKED.test(type) && PACKERS.find(([name]) => known.includes(name));
  if (!packer) return file ? sendFile(response, file) : void response.writeHead(status).end(answer.body);
  const [encoding, pack] = packer;
  response.setHeader("content-encoding", encoding);
  const beforehand = `${file}.${encoding}`;
  if (file && existsSync(beforehand)) return sendFile(response, beforehand);
  const packed = await (file ? packedOnce(beforehand, tag, () => pack(answer.body)) : pack(answer.body));
  response.writeHead(status).end(packed);
}

/** Piece by piece, as fast as it is read: who asks for much and reads nothing fills no memory. */
function sendFile(response: ServerResponse, file: string) {
  response.writeHead(200, { "content-length": statSync(file).size });
  return pipeline(createReadStream(file), response);
}

function packedOnce(name: string, tag: string | undefined, pack: () => Promise<Uint8Array>) {
  const known = packedFiles.get(name);
  if (known && known.tag === tag) return known.bytes;
  const bytes = pack();
  packedFiles.set(name, { tag, bytes });
  return bytes;
}
