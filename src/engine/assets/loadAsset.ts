/*
 * Loads a file by its address and decodes it into an `Asset` that its users share. The bytes come
 * from `takeDelivered` if it has them, else from the file cache, else from the server. Two maps
 * hold finished and pending loads, so that requests for the same kind and address meet in one
 * asset or promise. Freeing the asset removes it from its map, and the next request loads it
 * again. Only listed files whose name holds a hash of their content are written to the cache.
 */
import { Texture } from "pixi.js";
import type { HttpRequest } from "#host";
import { speaker } from "../audio/currentAudioOutput";
import { later, withTimeout } from "../Tween";
import { decodeTexture, freeTexture } from "../textures";
import { Archive } from "./Archive";
import { Asset, type AssetContents, type AssetKind } from "./Asset";
import { getFileCache } from "./fileCache";
import { hashInName, matchesHashInName } from "./matchesHashInName";
import { requestWithStallRetry } from "./requestWithStallRetry";
import { takeDelivered } from "./unzippedFiles";

export type FileKind = Exclude<AssetKind, "skeleton">;

export interface AssetLoadOptions<Kind extends FileKind = FileKind> {
  /** By default chosen by the file extension. */
  kind?: Kind;
  /** In the file list. If the name is a hash of the content, the file is checked, and stored on the device. */
  isListed?: boolean;
  /** Milliseconds. */
  timeout?: number;
  onProgress?: HttpRequest["onProgress"];
}

/** The server has answered, but without the file or with a damaged one. It may never deliver it. */
export class UnusableFileError extends Error {}

/** Statuses from 400 to 499 mean that the server won't deliver the file, except these: it was too slow or too busy. */
const BUSY_STATUSES = [408, 425, 429];
const DEFAULT_TIMEOUT_MS = 60_000;
/** Then it is downloaded again. */
const STORED_FILE_TIMEOUT_SECONDS = 10;

const decoders: { [Kind in FileKind]: (bytes: Uint8Array, address: string) => Promise<AssetContents[Kind]> } =
  {
    // Invalid bytes become replacement characters instead of an error.
    text: async (bytes) => new TextDecoder().decode(bytes),
    bytes: async (bytes) => bytes,
    archive: async (bytes) => new Archive(bytes),
    audio: (bytes, address) => speaker.open(bytes, address),
    async texture(bytes) {
      const texture = await decodeTexture(bytes);
      if (!texture) throw new UnusableFileError("the picture can't be read");
      return texture;
    },
  };

const kindsByEnding: Record<string, FileKind> = {
  txt: "text",
  json: "text",
  xml: "text",
  plist: "text",
  atlas: "text",
  png: "texture",
  jpg: "texture",
  jpeg: "texture",
  webp: "texture",
  mp3: "audio",
  ogg: "audio",
  wav: "audio",
};

/**
 * By kind and address: the same file as "text" and as "bytes" gives two assets.
 */
const loaded = new Map<string, Asset>();
const loading = new Map<string, Promise<Asset>>();

export function loadAsset<Kind extends FileKind = FileKind>(
  address: string,
  options: AssetLoadOptions<Kind> = {},
): Promise<Asset<Kind>> {
  const kind = options.kind ?? kindOf(address);
  const key = `${kind} ${address}`;
  const known = loaded.get(key) ?? loading.get(key);
  // Later callers join the first one's load; their own `timeout` and `onProgress` have no effect.
  if (known) return Promise.resolve(known as Asset<Kind> | Promise<Asset<Kind>>);
  // Also after a failure, so that the next request tries again. By then, `fetchAsset` has put a
  // successful one into `loaded`.
  const load = fetchAsset(key, kind, address, options).finally(() => loading.delete(key));
  loading.set(key, load);
  return load as Promise<unknown> as Promise<Asset<Kind>>;
}

async function fetchAsset(key: string, kind: FileKind, address: string, options: AssetLoadOptions) {
  const bytes = takeDelivered(address);
  const content = bytes
    ? await decoders[kind](bytes, address)
    : ((await readFromCache(kind, address)) ?? (await download(kind, address, options)));
  const asset = new Asset(kind, address, content, () => {
    loaded.delete(key);
    // `in` throws on a string, which is the content of a text asset, hence the check of the type.
    if (content instanceof Texture) freeTexture(content);
    else if (typeof content === "object" && "free" in content) content.free();
  });
  loaded.set(key, asset);
  return asset;
}

async function readFromCache(kind: FileKind, address: string) {
  const files = getFileCache();
  if (!files?.has(address)) return undefined;
  try {
    const bytes = await withTimeout(STORED_FILE_TIMEOUT_SECONDS, files.read(address));
    // `withTimeout` gives undefined if reading took too long. The error only leads to the `catch`
    // below, which removes the file so that it is downloaded.
    if (!bytes || !matchesHashInName(address, bytes)) throw new Error("the stored file is damaged");
    return await decoders[kind](bytes, address);
  } catch {
    files.remove(address);
    return undefined;
  }
}

async function download(
  kind: FileKind,
  address: string,
  options: AssetLoadOptions,
  ignoresCache = false,
): Promise<AssetContents[FileKind]> {
  const { timeout = DEFAULT_TIMEOUT_MS, onProgress } = options;
  const isImmutable = options.isListed && !!hashInName(address);
  const { status, body } = await withHardTimeout(
    timeout,
    requestWithStallRetry({ address, timeout, onProgress, ignoresCache }),
  );
  if (status < 200 || status > 299) {
    const message = `${address}: the server replied with status ${status}`;
    // 404 gives an `UnusableFileError`; 429 and 503 give a plain `Error`, as a later attempt may
    // succeed.
    const isRefused = status >= 400 && status < 500 && !BUSY_STATUSES.includes(status);
    throw isRefused ? new UnusableFileError(message) : new Error(message);
  }
  if (isImmutable && !matchesHashInName(address, body)) {
    // Only the second attempt ignores the cache, so there is never a third.
    if (ignoresCache) throw new UnusableFileError(`${address} was damaged during the download`);
    // Some browsers keep a file that was cut off, for a year.
    return download(kind, address, options, true);
  }
  // Decoded before it is stored: a file that fails here isn't kept.
  const content = await decoders[kind](body, address);
  if (isImmutable) getFileCache()?.write(address, body);
  return content;
}

function kindOf(address: string): FileKind {
  // "ui/Icon.PNG?v=2" gives "PNG", and so "texture". Without a known ending, the kind is "bytes".
  const [, ending = ""] = /\.(\w+)(\?.*)?$/.exec(address) ?? [];
  return kindsByEnding[ending.toLowerCase()] ?? "bytes";
}

/** In case the host doesn't apply the timeout itself. */
function withHardTimeout<Result>(timeout: number, result: Promise<Result>) {
  return new Promise<Result>((resolve, reject) => {
    // Twice the timeout, so that the host's own comes first: 60,000 milliseconds give 120 seconds
    // of frame time.
    const cancel = later((2 * timeout) / 1000, () =>
      reject(new Error("the request neither ended nor timed out")),
    );
    result.then(resolve, reject).finally(cancel);
  });
}
