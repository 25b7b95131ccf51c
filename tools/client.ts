import { existsSync, readdirSync, statSync } from "node:fs";
import { join } from "node:path";
import { build } from "vite";
import { builtClient } from "../sandbox/servers";

/** The client as a player gets it, built anew when a source has changed since. */
export async function upToDateClient(folder: string) {
  if (isOld(folder)) await build({ logLevel: "warn" });
  return builtClient(folder);
}

function isOld(folder: string) {
  const page = join(folder, "index.html");
  const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => !/\.(d|test)\.ts$/.test(file))
    .map((file) => join("src", file));
  const newest = Math.max(
    ...[...sources, "index.html", "vite.config.ts"].map((file) => statSync(file).mtimeMs),
  );
  return !existsSync(page) || statSync(page).mtimeMs < newest;
}
