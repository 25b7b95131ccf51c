import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import type { Page } from "playwright-core";
import { CONTENT_DIR } from "../sandbox/buildFolders";
import { builtClient, startSandbox } from "../sandbox/servers";
import { Content } from "../sandbox/servers/content";
import { JourneyContext } from "../tests/journeys/JourneyContext";
import { buildClient } from "../tools/buildClient";
import { ensureContent } from "../tools/content/ensureContent";
import { FONT_FILES } from "../tools/content/fontFiles";
import { cpuTimeReader, minOfRetries, phoneSlowdown, timeYardstick } from "./slowPhoneEstimate";
import type { Report } from "./timing";

/** In the report, largest first. */
const LISTED_FILES = Number(process.env.HEAVIEST ?? 10);

/** Of a cheap phone: bytes per second, and latency in ms. */
const PHONE_CONNECTION = { downloadThroughput: 180_000, uploadThroughput: 84_000, latency: 562 };
/** Sends empty pictures to the graphics card. Here, unlike on a phone, real ones would take processor time. */
const BLANK_PICTURES = `{
  const { prototype } = WebGL2RenderingContext;
  const upload = prototype.texImage2D;
  prototype.texImage2D = function (...of) {
    const [target, level, form] = of;
    const [format, type, picture] = of.slice(-3);
    if (!(picture instanceof ImageBitmap)) return upload.apply(this, of);
    upload.call(this, target, level, form, picture.width, picture.height, 0, format, type, null);
  };
}`;
/** With so many runs, at least one isn't disturbed, even on a busy machine. */
const YARDSTICKS = 100;
/** Until a player has found the button on a screen that has just opened. */
const REACTION_MS = 1000;

interface Download {
  /** Of a content file: as the game asks for it, without the hash. */
  path: string;
  /** With headers, after compression. 0 if the file came from the browser's cache. */
  kilobytes: number;
  /** Of the request, in ms since 1970. */
  at: number;
}

/**
 * What does a new player download until the login screen and until the first hit in a fight, and again on a second
 * visit? How long does it take from the tap on "enter" to the home screen, for a new player with a cheap phone who
 * enters at once?
 */
export default async function (report: Report) {
  await ensureContent();
  const client = mkdtempSync(join(tmpdir(), "client-"));
  await buildClient(client);
  const sandbox = await startSandbox({ port: 0, page: builtClient(client) });
  const context = new JourneyContext(sandbox, "start");
  try {
    context.environment.FONTCONFIG_FILE = phoneFonts(client);
    const page = await context.blankPage();
    const downloads = await noteDownloads(page);

    const yardstick = await timeYardstick(await context.blankPage(), YARDSTICKS);
    const slowness = phoneSlowdown(yardstick.shortest);
    report("a slow phone's time / this machine's", slowness);

    const start = performance.now();
    await page.goto(sandbox.address);
    await page.waitForFunction(isLoginOpen, undefined, { polling: 20 });
    report("login screen usable, seconds", (performance.now() - start) / 1000);
    const login = [...downloads];
    const MAX_CPU_SECONDS = 4;
    const measureLogin = () => workUntilLogin(context).then((seconds) => seconds * slowness);
    report(
      "CPU seconds for it on a slow phone",
      await minOfRetries(MAX_CPU_SECONDS, measureLogin),
      MAX_CPU_SECONDS,
    );
    report("code downloaded until then, KB", totalKilobytes(login, /\.js$/), 288);
    report("all downloads until then, KB", totalKilobytes(login), 461, `${login.length} requests`);

    const firstHitTime = await enterUntilHit(context, page, "fresh");
    const first = downloads.splice(0).filter(({ at }) => at < firstHitTime);
    report(
      "downloads until the first hit, MB",
      totalKilobytes(first) / 1024,
      2.5,
      `${first.length} requests`,
    );
    report("of which the game's code, KB", totalKilobytes(first, /GamePackage.*\.js$/), 450);
    for (const { path, kilobytes } of first.sort((a, b) => b.kilobytes - a.kilobytes).slice(0, LISTED_FILES))
      report(`  ${path}`, kilobytes);

    // So that the second login needs the same taps as the first.
    await page.evaluate(() => localStorage.clear());
    await page.goto("about:blank");
    downloads.length = 0;
    await page.goto(sandbox.address);
    await enterUntilHit(context, page, "fresh2");
    // Only files of the first visit: the second visit's fight may get further and need others.
    const again = downloads.filter(({ path }) => first.some((other) => other.path === path));
    report(
      "downloaded again on a second visit, KB",
      totalKilobytes(again),
      50,
      `${totalKilobytes(downloads).toFixed(0)} KB in all`,
    );
    // The operators' notices count as read: their window might open just before the tap on "enter" and block it.
    const remembered = await page.evaluate(() => {
      localStorage.setItem("notice", String((globalThis as any).LoginUtil.today()));
      return JSON.stringify(localStorage);
    });
    const entries: Awaited<ReturnType<typeof enterAtOnce>>[] = [];
    const enter = async () => {
      const newcomer = remembered.replaceAll("fresh2", `fresh${3 + entries.length}`);
      entries.push(await enterAtOnce(context, JSON.parse(newcomer)));
      return entries.at(-1)!.seconds;
    };
    const MAX_SECONDS = 8;
    const seconds = await minOfRetries(MAX_SECONDS, enter);
    const busy = Math.min(...entries.map((entry) => entry.busy));
    const [{ asked }] = entries;
    report(
      'from the tap on "enter" to the home screen, requests',
      asked.length,
      32,
      `${totalKilobytes(asked).toFixed(0)} KB`,
    );
    report("seconds on a slow phone", seconds, MAX_SECONDS);
    report("of which the page's thread is busy, seconds", busy, 7.5);
    context.check();
  } finally {
    await context.close();
    await sandbox.close();
    rmSync(client, { recursive: true });
  }
}

/**
 * Returns the time of the first hit. The page records it itself, because on a busy machine this process hears of the
 * hit much later.
 */
async function enterUntilHit(context: JourneyContext, page: Page, account: string) {
  const [hit] = await Promise.all([page.waitForFunction(hitTime), context.enter(page, account)]);
  return Number(await hit.jsonValue());
}

/** CPU time of the page's thread, in seconds. */
async function workUntilLogin(context: JourneyContext) {
  const page = await context.blankPage();
  const readCpuSeconds = await cpuTimeReader(page);
  await page.goto(context.sandbox.address);
  await page.waitForFunction(isLoginOpen, undefined, { polling: 20 });
  const seconds = await readCpuSeconds();
  await page.close();
  return seconds;
}

async function enterAtOnce(context: JourneyContext, remembered: Record<string, string>) {
  const { median } = await timeYardstick(await context.blankPage(), YARDSTICKS);
  // Low resolution, because the test machine draws with its processor: more pixels would slow the game down.
  const page = await context.blankPage({ sharpness: 0.25, drawsAll: true });
  await page.addInitScript({ content: BLANK_PICTURES });
  await page.addInitScript((entries) => Object.assign(localStorage, entries), remembered);
  const downloads = await noteDownloads(page);
  const readCpuSeconds = await cpuTimeReader(page);
  const phone = await page.context().newCDPSession(page);
  await phone.send("Network.enable");
  await phone.send("Network.emulateNetworkConditions", { offline: false, ...PHONE_CONNECTION });
  await phone.send("Emulation.setCPUThrottlingRate", { rate: Math.max(1, phoneSlowdown(median)) });
  await page.goto(context.sandbox.address);
  await page.waitForFunction(isLoginOpen, undefined, { polling: 20 });
  await page.waitForTimeout(REACTION_MS);
  downloads.length = 0;
  const secondsBefore = await readCpuSeconds();
  const start = await context.tap(page, "LoginView", "enterGame.btn_begin");
  await page.waitForFunction(isHomeOpen, undefined, { polling: 20 });
  const seconds = (performance.now() - start) / 1000;
  const busy = (await readCpuSeconds()) - secondsBefore;
  const asked = [...downloads];
  await page.close();
  return { seconds, busy, asked };
}

/** Phones have a Chinese font. Without one the game would download its own. */
function phoneFonts(folder: string) {
  const settings = join(folder, "fonts.conf");
  const folders = Object.values(FONT_FILES).map((file) => `<dir>${dirname(file)}</dir>`);
  writeFileSync(settings, `<fontconfig>${folders.join("")}<cachedir>${folder}</cachedir></fontconfig>`);
  return settings;
}

const totalKilobytes = (downloads: Download[], paths = /./) =>
  downloads.filter(({ path }) => paths.test(path)).reduce((sum, { kilobytes }) => sum + kilobytes, 0);

/** The returned list grows with each completed file. */
async function noteDownloads(page: Page) {
  const paths = new Map(new Content(CONTENT_DIR).fileList().map(([path, name]) => [name, path]));
  const requests = new Map<string, Omit<Download, "kilobytes">>();
  const downloads: Download[] = [];
  const network = await page.context().newCDPSession(page);
  network.on("Network.requestWillBeSent", ({ requestId, request, wallTime }) => {
    if (!request.url.startsWith("http")) return;
    const { pathname } = new URL(request.url);
    const path = paths.get(pathname.replace(/.*GameAssets\//, "")) ?? pathname;
    requests.set(requestId, { path, at: 1000 * wallTime });
  });
  network.on("Network.loadingFinished", ({ requestId, encodedDataLength }) => {
    const file = requests.get(requestId);
    if (file) downloads.push({ ...file, kilobytes: encodedDataLength / 1024 });
  });
  await network.send("Network.enable");
  return downloads;
}

// The following functions run in the page, where the client's classes are globals.

const isLoginOpen = () => (globalThis as any).ViewManager?.getView("LoginView")?.inited;

const isHomeOpen = () => {
  const home = (globalThis as any).ViewManager.getView("MainUIView");
  return home?.inited && home.getVisible();
};

const hitTime = () =>
  (globalThis as any).ViewManager?.getView("MainUIView")
    ?.battleObj?.battleUtil?.monsterQueue.getAllObj()
    .some((monster: any) => monster.hpObj?.nowRate < 1) && Date.now();
