import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { join } from "node:path";
import { CONTENT_DIR } from "../sandbox/buildFolders";
import { builtClient, Content, StartupError } from "../sandbox/servers";
import { HOUR_MS } from "../sandbox/servers/core/time";
import { buildForPlayers, isUpToDate, OLD_VERSION_HINT } from "./content/ensureContent";
import { hasLists } from "./content/Output";
import { killOnExit } from "./exitWithParent";
import { npmProgram } from "./npmProgram";

const INSTALLED_PACKAGES = "node_modules/.package-lock.json";

/**
 * Each build runs in a process of its own, which frees its memory. The game begins before all pictures are drawn:
 * `draw` makes a requested one at once. If a source has an error, the last working version stays.
 */
export async function upToDateClient(folder: string, onProgress = (_activity: string) => {}) {
  const hasNewCode = hasChanged(folder);
  onProgress("Reading texts, tables and screens");
  // New code can need new content: the game's font includes the characters in it.
  const building = hasNewCode || !isUpToDate() ? buildForPlayers(CONTENT_DIR) : undefined;
  // The client's build copies the loading picture. At the first start it waits for that by itself.
  if (hasLists(CONTENT_DIR)) await building;
  onProgress("Building the client");
  const [pictures] = await Promise.all([building, hasNewCode && renewClient(folder)]);
  const content = new Content(CONTENT_DIR);
  pictures?.areDrawn.then(() => content.reload());
  setInterval(() => content.keepFiles(), HOUR_MS).unref();
  return { page: builtClient(folder), content, draw: pictures?.draw };
}

export async function renewClient(folder: string) {
  try {
    await buildClient(folder, { QUICK: "1" });
  } catch (error) {
    const { message } = error as Error;
    if (!existsSync(pageOf(folder))) throw new StartupError(`${message} There is no earlier version to run.`);
    console.error(`${message} ${OLD_VERSION_HINT}`);
  }
}

/** The build prints errors in the client's code itself. */
export async function buildClient(folder: string, settings: Record<string, string> = {}) {
  const [node, vite] = npmProgram("vite");
  const env = { ...process.env, CLIENT_DIR: folder, ...settings };
  const args = [vite, "build", "--bypass-lock", "--logLevel", "warn"];
  const build = spawn(node, args, { stdio: "inherit", env });
  killOnExit(build);
  const [status] = await once(build, "exit");
  if (status !== 0) throw new Error("The client's code couldn't be built.");
}

const pageOf = (folder: string) => join(folder, "index.html");

function hasChanged(folder: string) {
  if (!existsSync(pageOf(folder))) return true;
  // Includes folders, whose date changes when a file in them is deleted.
  const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => !/\.(d|test)\.ts$/.test(file))
    .map((file) => join("src", file));
  const packages = existsSync(INSTALLED_PACKAGES)
    ? Object.keys(JSON.parse(readFileSync(INSTALLED_PACKAGES, "utf8")).packages).map((path) =>
        join(path, "package.json"),
      )
    : [];
  const built = statSync(pageOf(folder)).mtimeMs;
  return [...sources, ...packages, "index.html", "vite.config.ts"].some(
    (file) => (statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0) > built,
  );
}
