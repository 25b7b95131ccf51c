/*
 * Finds a Chromium, installs one if there is none, and starts it through Playwright. A failed
 * search after the installation and a failed start both end in a `CommandError` with the same
 * advice.
 */
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { type Browser, chromium } from "playwright-core";
import { CommandError } from "./commandErrors";

const ADVICE = "Install Chromium, and set CHROMIUM to its path if it isn't found by itself.";
const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** They render WebGL in software, and prevent network requests of the browser itself. */
const FLAGS = [
  "--use-angle=swiftshader",
  "--enable-unsafe-swiftshader",
  "--disable-gpu-compositing",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
  "--no-first-run",
  // Among others, web pages that the browser uses for its own address bar: they take longer to start than the game.
  "--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton,PreloadTopChromeWebUI,SpareRendererForSitePerProcess,Translate,MediaRouter,OptimizationHints,PaintHolding,HttpsUpgrades",
];

export async function launchBrowser(
  environment: Record<string, string> = {},
  flags: string[] = [],
): Promise<Browser> {
  const executablePath = findChromium() ?? installChromium();
  // Entries of `environment` win over those of the current process.
  const env = { ...process.env, ...environment };
  const args = [...FLAGS, ...flags];
  return chromium.launch({ executablePath, args, env }).catch((error: Error) => {
    // Only the first line of Playwright's message is kept, as the rest can be long.
    const [reason] = error.message.split("\n");
    throw new CommandError(`${executablePath} can't be started as a browser (${reason}). ${ADVICE}`);
  });
}

function findChromium() {
  // This path isn't checked here, so a wrong one shows up only when the browser is launched.
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? "").split(delimiter);
  // The order of names counts before that of folders: with a PATH of /a and /b, /b/chromium is
  // tried before /a/chromium-browser.
  const places = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return places.find(existsSync) ?? [chromium.executablePath()].find(existsSync);
}

function installChromium() {
  console.log("no Chromium found, installing one …");
  const isRoot = process.getuid?.() === 0;
  // If apt-get doesn't exist, `spawnSync` doesn't throw but returns a null status, which leads to
  // Playwright's own installer.
  if (isRoot && spawnSync("apt-get", ["--version"]).status === 0) {
    const options = { env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" } };
    spawnSync("apt-get", ["update"], options);
    spawnSync("apt-get", ["install", "-y", "--no-install-recommends", "chromium", "fonts-noto-cjk"], options);
  } else {
    const cli = join(import.meta.dirname, "../node_modules/playwright-core/cli.js");
    spawnSync(process.execPath, [cli, "install", "chromium"], { stdio: "inherit" });
  }
  // The exit codes of the installers aren't looked at; this second search decides whether they
  // succeeded.
  const found = findChromium();
  if (!found) throw new CommandError(`Chromium wasn't found. ${ADVICE}`);
  return found;
}
