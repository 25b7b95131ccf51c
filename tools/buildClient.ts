import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { join } from "node:path";
import { CONTENT_DIR } from "../sandbox/buildFolders";
import { builtClient, StartupError } from "../sandbox/servers";
import { buildForFirstStart, ensureContent, isBuilt, OLD_VERSION_HINT } from "./content/ensureContent";
import { killOnExit } from "./exitWithParent";
import { packageBinary } from "./npmProgram";

/** File in which npm lists the installed packages. */
const INSTALLED = "node_modules/.package-lock.json";

/**
 * Builds the client and its content, if their sources have changed since the last build. The builds run in their
 * own processes, which frees their memory. On the first start they run at the same time, and the game begins
 * before all pictures are drawn: call the returned `draw` to have a requested picture drawn at once. If a source
 * has an error, the last working version stays, and a message says so.
 */
export async function upToDateClient(folder: string, onProgress = (_activity: string) => {}) {
  const isOld = hasChanged(folder);
  onProgress("Reading texts, tables and screens");
  if (!isBuilt(CONTENT_DIR)) {
    const [draw] = await Promise.all([buildForFirstStart(CONTENT_DIR), isOld && renewClient(folder)]);
    return { page: builtClient(folder), draw };
  }
  try {
    await ensureContent(CONTENT_DIR, isOld);
  } catch (error) {
    console.error(`${(error as Error).message}\n${OLD_VERSION_HINT}`);
  }
  onProgress("Building the client");
  if (isOld) await renewClient(folder);
  return { page: builtClient(folder) };
}

/** Builds the client. If that fails, the last client that was built is used; if there is none, the start fails. */
export async function renewClient(folder: string) {
  try {
    await buildClient(folder, { QUICK: "1" });
  } catch (error) {
    const { message } = error as Error;
    if (!existsSync(pageOf(folder))) throw new StartupError(`${message} There is no earlier version to run.`);
    console.error(`${message} ${OLD_VERSION_HINT}`);
  }
}

/** Runs the program that builds the client. It prints errors in the client's code itself. */
export async function buildClient(folder: string, settings: Record<string, string> = {}) {
  const [node, vite] = packageBinary("vite");
  const env = { ...process.env, CLIENT_DIR: folder, ...settings };
  const build = spawn(node, [vite, "build", "--logLevel", "warn"], { stdio: "inherit", env });
  killOnExit(build);
  const [status] = await once(build, "exit");
  if (status !== 0) throw new Error("The client's code couldn't be built.");
}

const pageOf = (folder: string) => join(folder, "index.html");

/** Whether the client's code or the installed packages have changed since the last build. */
function hasChanged(folder: string) {
  if (!existsSync(pageOf(folder))) return true;
  const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => !/\.(d|test)\.ts$/.test(file))
    .map((file) => join("src", file));
  const packages = existsSync(INSTALLED)
    ? Object.keys(JSON.parse(readFileSync(INSTALLED, "utf8")).packages).map((path) =>
        join(path, "package.json"),
      )
    : [];
  const built = statSync(pageOf(folder)).mtimeMs;
  return [...sources, ...packages, "index.html", "vite.config.ts"].some(
    (file) => (statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0) > built,
  );
}
