import { spawnSync } from "node:child_process";
import { existsSync, readdirSync, statSync } from "node:fs";
import { join } from "node:path";
import { CONTENT_DIR } from "../sandbox/folders";
import { builtClient } from "../sandbox/servers";
import { ensureContent } from "./content/freshness";

/**
 * The client as a player gets it, with its content. What has changed since the last start is built anew, in processes
 * of their own, which take their memory along.
 */
export function upToDateClient(folder: string) {
  const isOld = hasChanged(folder);
  try {
    ensureContent(CONTENT_DIR, isOld);
  } catch (error) {
    // After a mistake in a source the old content stays.
    console.error((error as Error).message);
  }
  if (isOld) spawnSync("npx", ["--no-install", "vite", "build", "--logLevel", "warn"], { stdio: "inherit" });
  return builtClient(folder);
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
