import { spawnSync } from "node:child_process";
import { existsSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import { fileURLToPath } from "node:url";
import { CONTENT_DIR } from "../../sandbox/folders";
import { hashOf } from "./cache";
import { filesBelow, GENERATED, SANDBOX, withImports } from "./sources";

const BUILD = fileURLToPath(new URL("./build.ts", import.meta.url));
const ART_WORKER = fileURLToPath(new URL("./artWorker.ts", import.meta.url));
const STAMP_FILE = "built-from";

/** The modules of a feature that the build runs itself; the others count only when one of these imports them. */
const RUN_MODULES = /[\\/](tables[\\/]|rows[\\/]|pictures\.ts$)/;

/**
 * Builds the content unless nothing that it is made of has changed since its last build. Whoever serves players says
 * whether the client's code has changed: its letters belong to the game's font.
 */
export function ensureContent(out = CONTENT_DIR, hasNewCode = false) {
  const stampFile = join(out, STAMP_FILE);
  const isBuilt = existsSync(stampFile) && existsSync(GENERATED) && !hasNewCode;
  if (isBuilt && readFileSync(stampFile, "utf8") === stampOfSources(SANDBOX)) return;
  const { status, stderr } = spawnSync(process.execPath, ["--import", "tsx", BUILD], {
    encoding: "utf8",
    env: { ...process.env, CONTENT_DIR: out },
  });
  if (status !== 0) throw new Error(`the content can't be built:\n${stderr}`);
}

export function noteBuilt(out: string, stamp: string) {
  writeFileSync(join(out, STAMP_FILE), stamp);
}

/** Changes with every source of the content, and with every module that the build runs. */
export function stampOfSources(sandbox: string) {
  const folders = ["features", "patches"].map((name) => join(sandbox, name)).filter(existsSync);
  const isSource = (file: string) =>
    !file.endsWith(".ts") || (RUN_MODULES.test(relative(sandbox, file)) && !file.endsWith(".test.ts"));
  const files = withImports([BUILD, ART_WORKER, ...folders.flatMap(filesBelow).filter(isSource)]);
  return hashOf(...files.map((file) => `${file} ${statSync(file).mtimeMs}`));
}
