/*
 * Measures the way to the login screen twice: as the compressed size of the built code outside the
 * game's own files, and as a visit by a browser to a sandbox server. The server starts first,
 * because the page needs its address.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { builtClient, startSandbox } from "../sandbox/servers";
import { launchBrowser } from "../tools/browser";

/**
 * The client directory must already hold a build, since listing its `assets` throws if they are
 * missing.
 */
const { CONTENT_DIR = "build/content", CLIENT_DIR = "build/client" } = process.env;

/** What a new player waits for before the login screen can be used; the game itself loads behind it. */
export default async function measure(report: (name: string, value: number, limit?: number) => void) {
  const code = readdirSync(join(CLIENT_DIR, "assets")).filter((file) => !file.startsWith("GamePackage"));
  const sizes = code.map((file) => gzipSync(readFileSync(join(CLIENT_DIR, "assets", file))).length);
  report("code before the game, compressed, in KB", sizes.reduce((sum, size) => sum + size, 0) / 1000, 400);

  const sandbox = await startSandbox({ port: 0, content: CONTENT_DIR, page: builtClient(CLIENT_DIR) });
  const browser = await launchBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  await page.goto(sandbox.address);
  // The function runs inside the page, again and again until it returns something truthy, so it
  // can't use variables from out here.
  const { seconds, requests, bytes } = await page
    .waitForFunction(() => {
      const login = (globalThis as any).ViewManager?.getView("LoginView");
      if (!login?.inited) return null;
      const files = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
      // `performance.now()` counts from the start of the navigation. The document itself isn't
      // among the resource entries, hence the one extra request.
      return {
        seconds: performance.now() / 1000,
        requests: files.length + 1,
        bytes: files.reduce((sum, { transferSize }) => sum + transferSize, 0),
      };
    })
    .then((found) => found.jsonValue() as Promise<{ seconds: number; requests: number; bytes: number }>);
  // These three have no limit, so they can't make the command fail.
  report("seconds from the address to the login screen", seconds);
  report("requests", requests);
  report("transferred, as the sandbox sends it, in KB", bytes / 1000);
  await browser.close();
  await sandbox.close();
}
