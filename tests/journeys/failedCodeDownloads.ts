import { equal, ok } from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { ServerResponse } from "node:http";
import { join } from "node:path";
import { brotliCompressSync, brotliDecompressSync, constants } from "node:zlib";
import type { Page } from "playwright-core";
import { CLIENT_DIR } from "../../sandbox/buildFolders";
import { builtClient, type Page as ClientPage, startSandbox } from "../../sandbox/servers";
import type { JourneyContext } from "./JourneyContext";

/** Chromium then remembers failed imports until the page is reloaded, as many browsers do. */
const REMEMBERS_FAILURES = "--disable-blink-features=ModuleMapDoNotCacheFailedFetch";

/** The bundle publishes this class when it runs. */
const BREAKS_NET_PACKAGE = `Object.defineProperty(globalThis, "NetWork", { set() { throw new Error("broken"); } });`;
const BLOCKS_SITE_DATA = `Object.defineProperty(globalThis, "localStorage", { get() { throw new Error("blocked"); } });`;

/** Of the compressed page. The rest of the first network packet are headers. */
const FIRST_PACKET_BYTES = 1000;

type Answer = (response: ServerResponse) => unknown;

const refuse: Answer = (response) => response.writeHead(503).end();
const ignore: Answer = () => {};
/** What was left of a download may be valid code, and stays in the browser's cache. */
const cutOff: Answer = (response) =>
  response
    .writeHead(200, { "content-type": "text/javascript", "cache-control": "max-age=31536000, immutable" })
    .end();
/** Without a length, the browser takes the first network packet for the whole page. */
const cutOffPage: Answer = (response) =>
  response.writeHead(200, { "content-type": "text/html" }).end(firstPacketOfPage());
const breakOffPage: Answer = (response) =>
  response
    .writeHead(200, { "content-type": "text/html", "content-length": 10_000 })
    .write(firstPacketOfPage(), () => response.destroy());

function firstPacketOfPage() {
  const page = brotliCompressSync(readFileSync(join(CLIENT_DIR, "index.html")));
  return brotliDecompressSync(page.subarray(0, FIRST_PACKET_BYTES), {
    finishFlush: constants.BROTLI_OPERATION_FLUSH,
  });
}

/** The client starts although one file of its code, or the end of the page, was lost or damaged. */
export async function lostCode(context: JourneyContext) {
  context.flags.push(REMEMBERS_FAILURES);
  const losses = {
    "": cutOffPage,
    index: refuse,
    "rolldown-runtime": cutOff,
    LoadingPackage: cutOff,
    CorePackage: refuse,
    ThreeLibs2: ignore,
    GamePackage: refuse,
  };
  await Promise.all(
    Object.entries(losses).map(([file, lose]) =>
      openWithFault(context, file, [lose], async (page) => {
        await context.screen(page, "LoginView");
        await page.waitForFunction(() => "GameMain" in globalThis);
      }),
    ),
  );
}

/** Players reload the page while the line is gone. */
export async function lostCodeAfterReload(context: JourneyContext) {
  const answers = Array(100).fill(refuse);
  await openWithFault(context, "index", answers, async (page) => {
    // While a page is just replacing another one, Chromium may refuse to reload it.
    await page.waitForLoadState("domcontentloaded");
    await page.reload();
    // For the page to find out that it is still gone.
    await page.waitForTimeout(4000);
    answers.length = 0;
    await context.screen(page, "LoginView");
  });
}

/** Chromium doesn't tell a page that its connection has broken. */
export const pageBrokenOff = (context: JourneyContext) =>
  openWithFault(context, "", [breakOffPage], async (page) => {
    await page.waitForFunction(() => "word" in globalThis, undefined, { timeout: 15_000 });
  });

/** A page that is cut off each time isn't reloaded without a pause. */
export async function pageAlwaysCutOff(context: JourneyContext) {
  const answers = Array(100).fill(cutOffPage);
  await openWithFault(context, "", answers, (page) => page.waitForTimeout(5000));
  ok(answers.length > 90, `${100 - answers.length} requests`);
}

/** A script that always fails reloads the page three times, then only when the player asks for it. */
export const brokenCode = (context: JourneyContext) => openBrokenCode(context, BREAKS_NET_PACKAGE);

export const brokenCodeWithoutSiteData = (context: JourneyContext) =>
  openBrokenCode(context, BREAKS_NET_PACKAGE + BLOCKS_SITE_DATA);

async function openBrokenCode(context: JourneyContext, script: string) {
  const page = await context.blankPage();
  await page.addInitScript({ content: script });
  // Not its "load" events: a page that is reloaded early has none.
  let visits = 0;
  page.on("request", (request) => {
    if (request.isNavigationRequest()) visits++;
  });
  await page.goto(context.sandbox.address);
  while (visits < 4) await page.waitForEvent("request");
  await page.waitForTimeout(5000);
  equal(visits, 4);
  await context.picture(page, "notice");
  while (visits === 4) {
    await page.mouse.click(360, 680);
    await page.waitForTimeout(500);
  }
}

/** The first requests for a file of the client get these answers. */
async function openWithFault(
  context: JourneyContext,
  file: string,
  answers: Answer[],
  use: (page: Page) => Promise<void>,
) {
  const client = builtClient(CLIENT_DIR);
  const faultyClient: ClientPage = async (...options) => {
    const respond = await client(...options);
    return (request, response) => {
      const answer = request.url!.includes(`/${file}`) ? answers.shift() : undefined;
      if (answer) answer(response);
      else respond(request, response);
    };
  };
  const sandbox = await startSandbox({ port: 0, page: faultyClient });
  try {
    const page = await context.blankPage();
    // The "load" event of a page that has broken off never comes.
    await page.goto(sandbox.address, { waitUntil: "commit" });
    await use(page);
  } finally {
    await sandbox.close();
  }
}
