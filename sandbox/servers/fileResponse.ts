import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { extname, join, resolve, sep } from "node:path";
import { textResponse, type WebResponse } from "./requestAndResponse";

const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json; charset=utf-8",
  ".txt": "text/plain; charset=utf-8",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".webp": "image/webp",
  ".mp3": "audio/mpeg",
  ".wav": "audio/wav",
};

/**
 * Folders whose files have a hash of their content in the name. Exception: `GameAssets/later`, whose files are drawn
 * while the game runs.
 */
const HASHED = /(^|\/)(GameAssets(?!\/later)|assets)\//;

/**
 * `path` may come from a client. The file is read when `body` is first used, because most images and sounds are
 * streamed from `file` instead. It is read synchronously, so that tests get it in the same frame on every machine.
 */
export function fileResponse(folder: string, path: string): WebResponse {
  try {
    const root = resolve(folder);
    const file = join(root, decodeURIComponent(path));
    if (!file.startsWith(root + sep) || !statSync(file).isFile()) throw new Error("outside");
    const isForever = HASHED.test(path);
    let bytes: Uint8Array | undefined;
    return {
      status: 200,
      get body() {
        bytes ??= readFileSync(file);
        return bytes;
      },
      get tag() {
        return isForever ? file : createHash("md5").update(this.body).digest("hex");
      },
      file,
      type: TYPES[extname(file)],
      isForever,
    };
  } catch {
    return textResponse(404, "no such file");
  }
}

/** By path. They stay as they are when a build changes the folder. */
export function filesInMemory(folder: string) {
  const files = new Map<string, WebResponse>();
  if (!existsSync(folder)) return files;
  for (const name of readdirSync(folder, { recursive: true, encoding: "utf8" })) {
    if (!statSync(join(folder, name)).isFile()) continue;
    const path = name.replaceAll("\\", "/");
    const { file, ...response } = fileResponse(folder, path);
    const packed = existsSync(`${file}.br`) ? readFileSync(`${file}.br`) : undefined;
    files.set(path, { ...response, packed });
  }
  return files;
}
