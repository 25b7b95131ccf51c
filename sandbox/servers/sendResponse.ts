import { createHash } from "node:crypto";
import { createReadStream, existsSync, statSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
import { pipeline } from "node:stream/promises";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import { MINUTE_MS } from "./core/time";
import type { WebResponse } from "./requestAndResponse";

/** Minimum size in bytes of a response that is compressed; below it compression hardly saves anything. */
const MIN_COMPRESSED_BYTES = 1000;
/** File types that are already compressed, so compressing the response would save nothing. */
const COMPRESSED_TYPES = /^(image\/(?!svg)|audio\/)/;
/** Brotli quality. The maximum is 11, but 10 and 11 take twenty times as long. */
const BROTLI_OPTIONS = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };
/** Milliseconds after which a client that reads nothing of a response counts as disconnected. */
const MAX_IDLE_MS = MINUTE_MS;

/** Compressions that the server can use for a response, the best first. */
const COMPRESSIONS = Object.entries({
  br: (bytes: Uint8Array) => promisify(brotliCompress)(bytes, BROTLI_OPTIONS),
  gzip: (bytes: Uint8Array) => promisify(gzip)(bytes),
});

/** Compressed files by path. Each is compressed once for all requests, and again when it has changed. */
const compressedFiles = new Map<string, { tag?: string; bytes: Promise<Uint8Array> }>();

/**
 * Sends an HTTP response: compressed if the client supports it, and without a body if the copy in the client's cache is
 * still valid.
 */
export async function sendResponse(
  request: IncomingMessage,
  response: ServerResponse,
  webResponse: WebResponse,
) {
  const { status, type = "application/octet-stream", file, isForever } = webResponse;
  response.setTimeout(MAX_IDLE_MS);
  response.setHeader("content-type", type);
  response.setHeader("cache-control", isForever ? "max-age=31536000, immutable" : "no-cache");
  response.setHeader("vary", "accept-encoding");
  const tag =
    file && !isForever ? `W/"${createHash("md5").update(webResponse.body).digest("hex")}"` : undefined;
  if (tag) {
    response.setHeader("etag", tag);
    if (request.headers["if-none-match"] === tag) return void response.writeHead(304).end();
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
  const compressedFile = `${file}.${encoding}`;
  if (file && existsSync(compressedFile)) return sendFile(response, compressedFile);
  const compressed = await (file
    ? compressOnce(compressedFile, tag, () => compress(webResponse.body))
    : compress(webResponse.body));
  response.writeHead(status).end(compressed);
}

/** Streams the file at the client's pace, so that slow clients don't fill the memory. */
function sendFile(response: ServerResponse, file: string) {
  response.writeHead(200, { "content-length": statSync(file).size });
  return pipeline(createReadStream(file), response);
}

function compressOnce(name: string, tag: string | undefined, compress: () => Promise<Uint8Array>) {
  const known = compressedFiles.get(name);
  if (known && known.tag === tag) return known.bytes;
  const bytes = compress();
  compressedFiles.set(name, { tag, bytes });
  return bytes;
}
