import { copyFileSync, mkdtempSync, readFileSync, rmSync, statSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Browser } from "playwright-core";
import { type Page, type Sandbox, startSandbox } from "../../sandbox/servers";
import { ManualClock } from "../../sandbox/servers/ManualClock";
import type { WorldState } from "../../sandbox/servers/stateFormat";
import type { Socket } from "../../src/host";
import { START_TIME } from "../../tests/driver/FakeTimers";
import { ensureContent } from "../content/ensureContent";
import { launchBrowser } from "../launchBrowser";
import { bundleScript } from "./bundleScript";
import { frameTimesOf } from "./frameTimes";
import type { Exchange, ScreenshotRequest, SocketEvent } from "./pageProtocol";

/** The client, the driver that operates it, and all examples. */
let code: Promise<string> | undefined;

interface PageOptions {
  /** By default a new one is started. */
  browser?: Browser;
  /** State file with a saved world to use; by default a new one is created. */
  state?: string;
  /** Milliseconds by which each message from the game server is delayed. */
  slow?: number;
}

/** Also starts a sandbox. */
export async function openScreenshotPage(
  width: number,
  height: number,
  sharpness: number,
  { browser, state, slow = 0 }: PageOptions = {},
) {
  await ensureContent();
  const stored = state ? copyWorld(state) : undefined;
  const launching = browser ? Promise.resolve(browser) : launchBrowser();
  const opening = launching.then((running) =>
    running.newPage({
      viewport: { width, height },
      deviceScaleFactor: sharpness,
      // Compressing the script and the tables would take long.
      extraHTTPHeaders: { "accept-encoding": "identity" },
    }),
  );
  const clock = new ManualClock(stored?.date ?? START_TIME);
  let sandbox: Sandbox | undefined;
  const close = async () => {
    await Promise.all([(browser ? opening : launching).then((own) => own.close()), sandbox?.close()]);
    stored?.remove();
  };
  try {
    sandbox = await startSandbox({
      port: 0,
      clock,
      state: stored?.file,
      commands: true,
      page: pageWith(await (code ??= bundleScript("tools/picture/pageScript.ts"))),
    });
    const page = await opening;
    const failures: Error[] = [];
    page.on("pageerror", (error) => failures.push(error));
    await page.exposeFunction("exchange", exchangeWith(sandbox, clock, slow));
    await page.addInitScript((found) => Object.assign(globalThis, { played: found }), stored?.played);
    // Takes long on a busy machine.
    await page.goto(sandbox.address, { timeout: 0 });
    if (failures.length > 0) throw failures[0];
    const session = await page.context().newCDPSession(page);
    return {
      examples: await page.evaluate(async () => (await screenshotPage).list()),
      pages: await page.evaluate(async () => (await screenshotPage).pages()),
      shoot: (request: ScreenshotRequest) =>
        page.evaluate(async (wanted) => (await screenshotPage).shoot(wanted), request),
      /** Opens the screen. Returns CPU time in ms and draw calls of each frame in the `seconds` after that. */
      async measure(name: string, seconds: number) {
        let drawCalls: number[] = [];
        const frames = await frameTimesOf(session, async () => {
          const wanted = [name, seconds] as const;
          drawCalls = await page.evaluate(async (parts) => (await screenshotPage).measure(...parts), wanted);
        });
        return frames.map(({ own }, index) => ({ script: own, drawCalls: drawCalls[index] }));
      },
      approach: (name: string) =>
        page.evaluate(async (wanted) => (await screenshotPage).approach(wanted), name),
      /** Opens the screen that `approach` has prepared, and returns the CPU time of the frames in which it exists. */
      timeOpening: () =>
        frameTimesOf(session, () => page.evaluate(async () => (await screenshotPage).openMarked())),
      reopen: (rounds: number) =>
        page.evaluate(async (times) => (await screenshotPage).reopen(times), rounds),
      close,
    };
  } catch (error) {
    await close();
    throw error;
  }
}

/** Continues at the time when the file was last saved, with the account that played last. */
function copyWorld(state: string) {
  const { players }: WorldState = JSON.parse(readFileSync(state, "utf8"));
  const [last] = players.toSorted((one, other) => other.lastLogin - one.lastLogin);
  if (!last) throw new Error(`nobody has played in ${state}`);
  const folder = mkdtempSync(join(tmpdir(), "studio-"));
  const file = join(folder, "state.json");
  copyFileSync(state, file);
  const date = Math.round(statSync(state).mtimeMs);
  const remove = () => rmSync(folder, { recursive: true, force: true });
  return { file, date, played: { account: last.account, date }, remove };
}

function pageWith(script: string): Page {
  const page = readFileSync("index.html", "utf8").replace("/src/main/main.ts", "/studio.js");
  const files: Record<string, [type: string, body: string]> = {
    "/": ["text/html", page],
    "/studio.js": ["text/javascript", script],
  };
  return () => (request, response) => {
    const [type, body] = files[request.url ?? ""] ?? ["text/plain"];
    response.writeHead(body ? 200 : 404, { "content-type": `${type}; charset=utf-8` }).end(body);
  };
}

function exchangeWith(sandbox: Sandbox, clock: ManualClock, slow: number): Exchange {
  const sockets = new Map<number, Socket>();
  const serverEvents: SocketEvent[] = [];
  const open = (socketId: number) => {
    const socket = sandbox.openSocket();
    socket.onopen = () => serverEvents.push({ socketId, kind: "open" });
    socket.onmessage = (bytes) => {
      const event: SocketEvent = { socketId, kind: "packet", bytes: new Uint8Array(bytes) };
      if (slow > 0) clock.after(slow, () => serverEvents.push(event));
      else serverEvents.push(event);
    };
    socket.onclose = () => serverEvents.push({ socketId, kind: "close" });
    sockets.set(socketId, socket);
  };
  return async (milliseconds, events) => {
    clock.advance(milliseconds);
    for (const { socketId, kind, bytes } of events) {
      if (bytes) sockets.get(socketId)?.send(bytes);
      else if (kind === "open") open(socketId);
      else sockets.get(socketId)?.close();
    }
    await new Promise(setImmediate);
    return serverEvents.splice(0);
  };
}
