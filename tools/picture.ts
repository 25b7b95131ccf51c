import { parseArgs } from "node:util";
import { startSandbox } from "../sandbox/servers";
import { Ground } from "../tests/journeys/Ground";
import { launchBrowser } from "./browser";
import { upToDateClient } from "./client";
import { buildContent } from "./content/build";

/** Writes a picture of a screen of the game: npm run picture -- PigeonView '{"page":1}' --size 720x1280 --out pigeon.png */
const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: { size: { type: "string", default: "720x1280" }, out: { type: "string" } },
});
const [screen, args = "{}"] = positionals;
if (!screen) throw new Error("Which screen? npm run picture -- PigeonView");
const { CONTENT_DIR = "build/content", CLIENT_DIR = "build/client" } = process.env;
const [width, height] = values.size.split("x").map(Number);
const path = values.out ?? `build/pictures/${screen}.png`;
/** Milliseconds in which a screen has come in and its pictures have arrived. */
const OPENING = 1500;

await buildContent({ out: CONTENT_DIR });
const sandbox = await startSandbox({
  port: 0,
  content: CONTENT_DIR,
  page: await upToDateClient(CLIENT_DIR),
});
const browser = await launchBrowser();
try {
  const ground = new Ground(browser, sandbox, "picture");
  // Software paints small pages faster, and nobody looks yet.
  const page = await ground.newPage({ width: 180, height: 320 });
  page.on("pageerror", (error) => console.error(error.stack));
  page.on("console", (message) => {
    if (message.type() === "error") console.error(message.text());
  });
  await ground.enter(page);
  await page.setViewportSize({ width, height });
  await page.evaluate(([name, data]) => void (globalThis as any).ViewManager.open(name, data), [
    screen,
    JSON.parse(args),
  ] as const);
  await page
    .waitForFunction((name) => (globalThis as any).ViewManager.getView(name)?.inited, screen, {
      timeout: 10_000,
    })
    .catch(() => {
      throw new Error(`${screen} doesn't open; is it registered, and its module open to a new player?`);
    });
  await page.waitForTimeout(OPENING);
  await page.screenshot({ path });
  console.log(path);
} finally {
  await browser.close();
  await sandbox.close();
}
