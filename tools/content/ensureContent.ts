import { execFile, fork } from "node:child_process";
import { once } from "node:events";
import { existsSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import { setTimeout } from "node:timers/promises";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import { CONTENT_DIR } from "../../sandbox/buildFolders";
import { StartupError } from "../../sandbox/servers/StartupError";
import { CommandError } from "../commandErrors";
import { killOnExit } from "../exitWithParent";
import { hashOf } from "./cache";
import { filesBelow, GENERATED, RUN_MODULES, SANDBOX, withImports } from "./sources";

const BUILD = fileURLToPath(new URL("./build.ts", import.meta.url));
const ART_WORKER = fileURLToPath(new URL("./artWorker.ts", import.meta.url));
const STAMP_FILE = "built-from";
export const OLD_VERSION_HINT = "Until you fix this, the game runs the last version that could be built.";
/** Command line argument that tells the content build that somebody is waiting to play. */
export const FOR_PLAYERS = "--for-players";
/**
 * Matches the paths of files that take long to draw. The first content build only lists them; they are drawn later (see
 * `addLater` in Output).
 */
const LATER_FILE = /^GameAssets\/later\/\w+\/(.+)$/;

let runningBuild: Promise<void> | undefined;

/**
 * Builds the content if its sources have changed since the last build. Calls during a build wait for that same build.
 * `hasNewCode`: whether the client's code has changed, whose characters the game's font has to include.
 */
export function ensureContent(out = CONTENT_DIR, hasNewCode = false) {
  runningBuild ??= renewContent(out, hasNewCode).finally(() => {
    runningBuild = undefined;
  });
  return runningBuild;
}

async function renewContent(out: string, hasNewCode: boolean) {
  if (!hasNewCode && existsSync(GENERATED) && isUpToDate(out)) return;
  const env = { ...process.env, CONTENT_DIR: out };
  const build = promisify(execFile)(process.execPath, ["--import", "tsx", BUILD], { env });
  killOnExit(build.child);
  try {
    await build;
  } catch (error) {
    throw new CommandError(`The content can't be built:\n${(error as { stderr: string }).stderr}`);
  }
}

/** Whether a folder contains game content that was built completely. */
export const isBuilt = (out: string) => existsSync(join(out, STAMP_FILE));

/** Whether the content's sources are unchanged since the last build. */
export const isUpToDate = (out = CONTENT_DIR) =>
  isBuilt(out) && readFileSync(join(out, STAMP_FILE), "utf8") === stampOfSources(SANDBOX);

/**
 * Builds the content for the first start. Resolves when everything is ready except the pictures, which are drawn in the
 * background. Returns a function that draws a picture at once. Throws if the build failed, which has then printed its
 * errors.
 */
export async function buildForFirstStart(out: string) {
  const { bundleContentBuild } = await import("./bundleContentBuild");
  // If the build can't be bundled because of an error in a module, it runs from its sources, and reports the error.
  const script = await bundleContentBuild().catch(() => undefined);
  const build = fork(script ?? BUILD, [FOR_PLAYERS], {
    execArgv: script ? [] : ["--import", "tsx"],
    env: { ...process.env, CONTENT_DIR: out },
    stdio: ["ignore", "ignore", "inherit", "ipc"],
  });
  killOnExit(build);
  const isPlayable = await Promise.race([once(build, "message"), once(build, "exit").then(() => false)]);
  if (!isPlayable) throw new StartupError("The game can't start, because its content couldn't be built.");
  build.once("exit", (status) => {
    if (status !== 0) console.error("Some pictures couldn't be drawn. Restart the game to try again.");
  });
  return async (file: string) => {
    const isThere = () => existsSync(join(out, file));
    const [, path] = LATER_FILE.exec(file) ?? [];
    if (!path || isThere()) return;
    if (build.connected) build.send(path);
    while (build.connected && !isThere()) await setTimeout(20);
  };
}

export function noteBuilt(out: string, stamp: string) {
  writeFileSync(join(out, STAMP_FILE), stamp);
}

/** Returns the hash of all content sources and of all modules that the build runs. */
export function stampOfSources(sandbox: string) {
  const folders = ["features", "patches"].map((name) => join(sandbox, name)).filter(existsSync);
  const isSource = (file: string) => !file.endsWith(".ts") || RUN_MODULES.test(relative(sandbox, file));
  const files = withImports([BUILD, ART_WORKER, ...folders.flatMap(filesBelow).filter(isSource)]);
  return hashOf(...files.map((file) => `${file} ${statSync(file).mtimeMs}`));
}
