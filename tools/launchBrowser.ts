import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { type Browser, chromium } from "playwright-core";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/**
 * Command line flags for Chromium: they render WebGL in software, and prevent network requests of the browser itself.
 */
const FLAGS = [
  "--use-angle=swiftshader",
  "--enable-unsafe-swiftshader",
  "--disable-gpu-compositing",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
  "--no-first-run",
  // Turns off web pages that the browser uses for its own address bar: they take longer to start than the game.
  "--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton,PreloadTopChromeWebUI,SpareRendererForSitePerProcess,Translate,MediaRouter,OptimizationHints,PaintHolding,HttpsUpgrades",
];

export async function launchBrowser(
  environment: Record<string, string> = {},
  flags: string[] = [],
): Promise<Browser> {
  return chromium.launch({
    executablePath: findChromium() ?? installChromium(),
    args: [...FLAGS, ...flags],
    env: { ...process.env, ...environment },
  });
}

/**
 * Path of the browser: the one in the environment variable CHROMIUM, or the first on the PATH, or the one that
 * Playwright has installed.
 */
function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? "").split(delimiter);
  const places = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return places.find(existsSync) ?? [chromium.executablePath()].find(existsSync);
}

function installChromium() {
  console.log("no Chromium found, installing one …");
  const isRoot = process.getuid?.() === 0;
  if (isRoot && spawnSync("apt-get", ["--version"]).status === 0) {
    const options = { env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" } };
    spawnSync("apt-get", ["update"], options);
    spawnSync("apt-get", ["install", "-y", "--no-install-recommends", "chromium", "fonts-noto-cjk"], options);
  } else {
    const cli = join(import.meta.dirname, "../node_modules/playwright-core/cli.js");
    spawnSync(process.execPath, [cli, "install", "chromium"], { stdio: "inherit" });
  }
  const found = findChromium();
  if (!found)
    throw new Error(
      "Chromium wasn't found. Install it, or set its path: CHROMIUM=/path/to/chromium npm test",
    );
  return found;
}
