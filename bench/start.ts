import { startSandbox } from "../sandbox/servers";
import { launchBrowser } from "../tools/browser";
import { upToDateClient } from "../tools/client";
import { buildContent } from "../tools/content/build";

type Report = (name: string, value: number, limit?: number, note?: string) => void;

const { CONTENT_DIR = "build/content", CLIENT_DIR = "build/client" } = process.env;

/** From the address typed, with nothing cached, to a login screen that takes taps. */
export default async function (report: Report) {
  await buildContent({ out: CONTENT_DIR });
  const client = await upToDateClient(CLIENT_DIR);
  const sandbox = await startSandbox({ port: 0, content: CONTENT_DIR, page: client });
  const browser = await launchBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  const network = await page.context().newCDPSession(page);
  await network.send("Network.enable");
  const kilobytes = { code: 0, all: 0 };
  let requests = 0;
  const scripts = new Set<string>();
  network.on("Network.responseReceived", ({ requestId, type }) => {
    requests++;
    if (type === "Script") scripts.add(requestId);
  });
  network.on("Network.loadingFinished", ({ requestId, encodedDataLength }) => {
    kilobytes.all += encodedDataLength / 1024;
    if (scripts.has(requestId)) kilobytes.code += encodedDataLength / 1024;
  });
  const start = performance.now();
  await page.goto(sandbox.address);
  await page.waitForFunction(() => (globalThis as any).ViewManager?.getView("LoginView")?.inited, undefined, {
    polling: 50,
  });
  report("login screen usable, seconds", (performance.now() - start) / 1000, 5);
  report("code until then, KB", kilobytes.code, 400);
  report("all until then, KB", kilobytes.all);
  report("requests until then", requests);
  await browser.close();
  await sandbox.close();
}
