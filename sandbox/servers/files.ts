import { createHash } from "node:crypto";
import { readFileSync, statSync } from "node:fs";
import { extname, join, resolve, sep } from "node:path";
import { textResponse, type WebResponse } from "./http";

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

/** Files in these folders carry a digest of their content in the name, but for those that are drawn while one plays. */
const HASHED = /(^|\/)(GameAssets(?!\/later)|assets)\//;

/** Short, to tell one version from another. */
export const digestOf = (bytes: Uint8Array) => createHash("md5").update(bytes).digest("hex").slice(0, 8);

/**
 * Answers with a file of the folder, never with one outside of it. It is read when somebody wants its bytes: at once for a
 * client in this process, which so gets it in the same frame on every machine.
 */
export function fileResponse(folder: string, path: string): WebResponse {
  try {
    const root = resolve(folder);
    const file = join(root, decodeURIComponent(path));
    if (!file.startsWith(root + sep) || !statSync(file).isFile()) throw new Error("outside");
    let bytes: Uint8Array | undefined;
    return {
      status: 200,
      get body() {
        bytes ??= readFileSync(file);
        return bytes;
      },
      file,
      type: TYPES[extname(file)],
      isForever: HASHED.test(path),
    };
  } catch {
    return textResponse(404, "no such file");
  }
}
