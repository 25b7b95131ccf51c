import { createHash } from "node:crypto";
import type { IncomingMessage, ServerResponse } from "node:http";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import type { Answer } from "./http";

/** Bytes below which packing saves nothing worth the while. */
const SMALL = 1000;
/** Pictures and sounds are packed already. */
const PACKED = /^(image\/(?!svg)|audio\/)/;
/** Of 11; the last two take twenty times as long. */
const EFFORT = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };

/** The better one first. */
const PACKERS = Object.entries({
  br: (bytes: Uint8Array) => promisify(brotliCompress)(bytes, EFFORT),
  gzip: (bytes: Uint8Array) => promisify(gzip)(bytes),
});

/** Sends an answer as a web server would: packed if the asker can unpack it, and no file twice. */
export async function send(request: IncomingMessage, response: ServerResponse, answer: Answer) {
  const { status, body, type = "application/octet-stream", isFile, isForever } = answer;
  response.setHeader("content-type", type);
  response.setHeader("cache-control", isForever ? "max-age=31536000, immutable" : "no-cache");
  response.setHeader("vary", "accept-encoding");
  if (isFile && !isForever) {
    const tag = `W/"${createHash("md5").update(body).digest("hex")}"`;
    response.setHeader("etag", tag);
    if (request.headers["if-none-match"] === tag) return void response.writeHead(304).end();
  }
  const known = request.headers["accept-encoding"]?.split(/\s*,\s*/) ?? [];
  const packer = body.length >= SMALL && !PACKED.test(type) && PACKERS.find(([name]) => known.includes(name));
  if (!packer) return void response.writeHead(status).end(body);
  const [encoding, pack] = packer;
  const packed = encoding === "br" && answer.packed ? answer.packed : await pack(body);
  response.writeHead(status, { "content-encoding": encoding }).end(packed);
}
