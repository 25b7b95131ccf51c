import { execFile, fork } from "node:child_process";
import { once } from "node:events";
import { existsSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import { setTimeout } from "node:timers/promises";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import { CONTENT_DIR } from "../../sandbox/buildFolders";
import { StartupError } from "../../sandbox/servers/StartupError";
import { CommandError } from "../commandErrors";
import { killOnExit } from "../exitWithParent";
import { hashOf } from "./cache";
import { hasLists } from "./Output";
import { filesBelow, GENERATED, RUN_MODULES, SANDBOX, withImports } from "./sources";

const BUILD = fileURLToPath(new URL("./build.ts", import.meta.url));
const ART_WORKER = fileURLToPath(new URL("./artWorker.ts", import.meta.url));
/** Exists only if the content was built completely. */
const STAMP_FILE = "built-from";
export const OLD_VERSION_HINT = "Until you fix this, the game runs the last version that could be built.";
/** Tells the content build that somebody is waiting to play. */
export const FOR_PLAYERS = "--for-players";
/** Files that `Output.addLater` has listed before they are drawn. */
const LATER_FILE = /^GameAssets\/later\/\w+\/(.+)$/;

let runningBuild: Promise<void> | undefined;

/** Builds the content if its sources have changed since the last build. */
export function ensureContent(out = CONTENT_DIR) {
  runningBuild ??= renewContent(out).finally(() => {
    runningBuild = undefined;
  });
  return runningBuild;
}

async function renewContent(out: string) {
  if (existsSync(GENERATED) && isUpToDate(out)) return;
  const env = { ...process.env, CONTENT_DIR: out };
  const build = promisify(execFile)(process.execPath, ["--import", "tsx", BUILD], { env });
  killOnExit(build.child);
  try {
    await build;
  } catch (error) {
    throw new CommandError(`The content can't be built:\n${(error as { stderr: string }).stderr}`);
  }
}

export const isBuilt = (out: string) => existsSync(join(out, STAMP_FILE));

export const isUpToDate = (out = CONTENT_DIR) =>
  isBuilt(out) && readFileSync(join(out, STAMP_FILE), "utf8") === stampOfSources(SANDBOX);

/**
 * Resolves when everything is ready except new pictures, skeletons, sounds and fonts, which are made in the background.
 * `draw` makes one of them at once. The build prints its errors; if it fails, the last content is used.
 */
export async function buildForPlayers(out: string) {
  const { bundleContentBuild } = await import("./bundleContentBuild");
  // If a module has an error, the build runs from its sources, and reports it.
  const script = await bundleContentBuild().catch(() => undefined);
  const build = fork(script ?? BUILD, [FOR_PLAYERS], {
    execArgv: script ? [] : ["--import", "tsx"],
    env: { ...process.env, CONTENT_DIR: out },
    stdio: ["ignore", "ignore", "inherit", "ipc"],
  });
  killOnExit(build);
  const areDrawn = once(build, "exit").then(([status]) => status === 0);
  const isPlayable = await Promise.race([once(build, "message"), areDrawn]);
  if (!isPlayable && !hasLists(out))
    throw new StartupError("The game can't start, because its content couldn't be built.");
  if (!isPlayable) console.error(OLD_VERSION_HINT);
  else
    void areDrawn.then((isComplete) => {
      if (!isComplete) console.error("Some pictures couldn't be drawn. Restart the game to try again.");
    });
  const draw = async (file: string) => {
    const isThere = () => existsSync(join(out, file));
    const [, path] = LATER_FILE.exec(file) ?? [];
    if (!path || isThere()) return;
    if (build.connected) build.send(path);
    while (build.connected && !isThere()) await setTimeout(20);
  };
  return { draw, areDrawn };
}

export function noteBuilt(out: string, stamp: string) {
  writeFileSync(join(out, STAMP_FILE), stamp);
}

/** Call this before the content becomes incomplete. */
export function noteUnfinished(out: string) {
  rmSync(join(out, STAMP_FILE), { force: true });
}

/** Changes with each content source, and with each module that the build runs. */
export function stampOfSources(sandbox: string) {
  const folders = ["features", "patches"].map((name) => join(sandbox, name)).filter(existsSync);
  const isSource = (file: string) => !file.endsWith(".ts") || RUN_MODULES.test(relative(sandbox, file));
  const files = withImports([BUILD, ART_WORKER, ...folders.flatMap(filesBelow).filter(isSource)]);
  return hashOf(...files.map((file) => `${file} ${statSync(file).mtimeMs}`));
}
