import { readdirSync } from "node:fs";
import { builtClient, startSandbox } from "../../sandbox/servers";
import { launchBrowser } from "../../tools/browser";
import { Ground, type Journey } from "./Ground";

const { CONTENT_DIR = "build/content", CLIENT_DIR = "build/client" } = process.env;
const HELPERS = ["run.ts", "Ground.ts"];

/** Walks every journey of this folder, each with servers of its own, and answers how many failed. */
export async function runJourneys(wanted = "") {
  const files = readdirSync(import.meta.dirname).filter(
    (file) => file.endsWith(".ts") && !HELPERS.includes(file) && file.includes(wanted),
  );
  const browser = await launchBrowser();
  let failed = 0;
  for (const file of files) {
    const name = file.replace(".ts", "");
    const start = performance.now();
    const sandbox = await startSandbox({ port: 0, content: CONTENT_DIR, page: builtClient(CLIENT_DIR) });
    const ground = new Ground(browser, sandbox, name);
    try {
      const { default: journey } = (await import(`./${file}`)) as { default: Journey };
      await journey(ground);
      ground.check();
      console.log(`  ✓ ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)`);
    } catch (error) {
      failed++;
      console.error(`  ✗ ${name}\n${error instanceof Error ? error.stack : error}`);
      for (const [index, page] of browser
        .contexts()
        .flatMap((context) => context.pages())
        .entries()) {
        await ground.picture(page, `failed-${index}`).catch(() => {});
      }
    }
    for (const context of browser.contexts()) await context.close();
    await sandbox.close();
  }
  await browser.close();
  return { walked: files.length, failed };
}

if (process.argv[1] === import.meta.filename) {
  const { failed } = await runJourneys(process.argv[2]);
  process.exit(failed);
}
