import { createReadStream, statSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
import { pipeline } from "node:stream/promises";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import { MINUTE_MS } from "./core/time";
import type { WebResponse } from "./requestAndResponse";

/** Below this size compression hardly saves anything. */
const MIN_COMPRESSED_BYTES = 1000;
const COMPRESSED_TYPES = /^(image\/(?!svg)|audio\/)/;
/** The best quality takes 0.3 s for this much. For larger files it would keep the first player waiting. */
const MAX_BEST_BYTES = 300_000;
/** A client that reads nothing of a response for this long counts as disconnected. */
const MAX_IDLE_MS = MINUTE_MS;

/** The best first. */
const COMPRESSIONS = Object.entries({
  br: (bytes: Uint8Array) =>
    promisify(brotliCompress)(bytes, {
      params: { [constants.BROTLI_PARAM_QUALITY]: bytes.length > MAX_BEST_BYTES ? 9 : 11 },
    }),
  gzip: (bytes: Uint8Array) => promisify(gzip)(bytes),
});

/** By compression and tag. */
const compressedFiles = new Map<string, Promise<Uint8Array>>();

export async function sendResponse(
  request: IncomingMessage,
  response: ServerResponse,
  webResponse: WebResponse,
) {
  const { status, type = "application/octet-stream", file, tag, isForever } = webResponse;
  response.setTimeout(MAX_IDLE_MS);
  response.setHeader("content-type", type);
  // Some browsers keep a page that was cut off, and would be told that it hasn't changed.
  const changing = type.startsWith("text/html") ? "no-store" : "no-cache";
  response.setHeader("cache-control", isForever ? "max-age=31536000, immutable" : changing);
  response.setHeader("vary", "accept-encoding");
  if (tag && !isForever) {
    const etag = `W/"${tag}"`;
    response.setHeader("etag", etag);
    if (request.headers["if-none-match"] === etag) return void response.writeHead(304).end();
  }
  const acceptedEncodings = request.headers["accept-encoding"]?.split(/\s*,\s*/) ?? [];
  const size = file ? statSync(file).size : webResponse.body.length;
  const compression =
    size >= MIN_COMPRESSED_BYTES &&
    !COMPRESSED_TYPES.test(type) &&
    COMPRESSIONS.find(([name]) => acceptedEncodings.includes(name));
  if (!compression)
    return file ? sendFile(response, file) : void response.writeHead(status).end(webResponse.body);
  const [encoding, compress] = compression;
  response.setHeader("content-encoding", encoding);
  const packed = encoding === "br" ? webResponse.packed : undefined;
  response.writeHead(status).end(packed ?? (await compressed(webResponse, encoding, compress)));
}

/** At the client's pace, so that slow clients don't fill the memory. */
function sendFile(response: ServerResponse, file: string) {
  response.writeHead(200, { "content-length": statSync(file).size });
  return pipeline(createReadStream(file), response);
}

function compressed(
  webResponse: WebResponse,
  encoding: string,
  compress: (bytes: Uint8Array) => Promise<Uint8Array>,
) {
  const { tag } = webResponse;
  const key = `${encoding} ${tag}`;
  const bytes = compressedFiles.get(key) ?? compress(webResponse.body);
  if (tag) compressedFiles.set(key, bytes);
  return bytes;
}
