import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, readdirSync, statSync } from "node:fs";
import { join } from "node:path";
import { CONTENT_DIR } from "../sandbox/folders";
import { builtClient } from "../sandbox/servers";
import { ensureContent, isBuilt, startContent } from "./content/freshness";

/**
 * The client as a player gets it, with its content. What has changed since the last start is built anew, in processes
 * of their own, which take their memory along. The first time, `draw` has a file drawn that isn't there yet.
 */
export async function upToDateClient(folder: string, tell = (_doing: string) => {}) {
  const isOld = hasChanged(folder);
  tell("Reading texts, tables and screens");
  const draw = isBuilt(CONTENT_DIR) ? undefined : await startContent(CONTENT_DIR);
  try {
    if (!draw) ensureContent(CONTENT_DIR, isOld);
  } catch (error) {
    // After a mistake in a source the old content stays.
    console.error((error as Error).message);
  }
  tell("Putting the game's code together");
  if (isOld) await buildClient(folder, { QUICK: "1" });
  return { page: builtClient(folder), draw };
}

export function buildClient(folder: string, settings: Record<string, string> = {}) {
  const vite = ["--no-install", "vite", "build", "--logLevel", "warn"];
  const env = { ...process.env, CLIENT_DIR: folder, ...settings };
  return once(spawn("npx", vite, { stdio: "inherit", env }), "exit");
}

function hasChanged(folder: string) {
  const page = join(folder, "index.html");
  const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => !/\.(d|test)\.ts$/.test(file))
    .map((file) => join("src", file));
  const newest = Math.max(
    ...[...sources, "index.html", "vite.config.ts"].map((file) => statSync(file).mtimeMs),
  );
  return !existsSync(page) || statSync(page).mtimeMs < newest;
}
