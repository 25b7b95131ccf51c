/*
 * Sets up the client in the page and answers the calls that reach it through
 * `globalThis.screenshotPage`. A request is merged with its screen's example, the tour approaches
 * and opens the screen, and `film` lets the client's time pass between pictures; errors noted on
 * the way are returned with the data URLs. Randomness, speaker and host functions are replaced
 * before the client starts, so that it uses the replacements from the beginning. The calls share
 * one client and one error monitor and must not overlap.
 */
import { setSpeaker } from "#engine";
import { MutiWindow, ViewGroup } from "#game";
import { host, memoryStore, setHost } from "#host";
import { seededRandom } from "../../sandbox/art/seededRandom";
import { silentSpeaker } from "../../src/engine/audio/silentSpeaker";
import { showPageNotice } from "../../src/main/pageNotice";
import { stage } from "../../src/main/stage";
import { startClient } from "../../src/main/start";
import { ClientDriver, OPENING_SECONDS } from "../../tests/driver/ClientDriver";
import { ErrorMonitor } from "../../tests/driver/ErrorMonitor";
import {
  allScreenExamples,
  ExampleTour,
  pageOf,
  pages,
  type ScreenExample,
} from "../../tests/driver/ExampleTour";
import { FakeTimers } from "../../tests/driver/FakeTimers";
import { rawTexts, squashedPictures } from "../../tests/driver/visibleUi";
import { markFramesInTrace } from "./markFramesInTrace";
import type { Screenshot, ScreenshotPage, ScreenshotRequest } from "./pageProtocol";
import { RemoteServers } from "./RemoteServers";
import { ScreenProfiler } from "./ScreenProfiler";

// This script runs in the browser: the client and the driver that plays it. Frames run only when the driver says so,
// and are drawn only for screenshots and measurements.

/** Doesn't stop because of errors: a screenshot of the result is still useful. */
class TolerantErrorMonitor extends ErrorMonitor {
  override check() {}
}

const canvas = document.querySelector("canvas")!;
const servers = new RemoteServers();
/**
 * `openScreenshotPage` defines `played` before the page's scripts run, and does so even without a
 * saved world, since reading an undeclared global would throw. Then the date is undefined.
 */
const time = new FakeTimers(played?.date);
const errorMonitor = new TolerantErrorMonitor();
const client = new ClientDriver(servers, time, errorMonitor);
const tour = new ExampleTour(client, played?.account);

async function start(): Promise<ScreenshotPage> {
  document.getElementById("dots")?.remove();
  showPageNotice("");
  await stage.attach(canvas);
  time.begin();
  errorMonitor.begin();
  Math.random = seededRandom(1);
  setSpeaker(silentSpeaker);
  // The wrapper needs the browser's own function, which is out of reach by its global name after
  // the next statement.
  const decode = createImageBitmap;
  globalThis.createImageBitmap = (...parts: unknown[]) =>
    servers.track(Reflect.apply(decode, globalThis, parts));
  // Taken out before `setHost`, so that the wrappers below call the original functions.
  const { request, yieldToMain } = host;
  setHost({
    ...host,
    hoursFromUtc: undefined,
    storage: memoryStore(),
    restart() {},
    openSocket: servers.openSocket,
    request: (httpRequest) => servers.track(request(httpRequest)),
    yieldToMain: yieldToMain && (() => servers.track(yieldToMain())),
  });
  startClient();
  const profiler = new ScreenProfiler(canvas, client, tour, time);
  return {
    list,
    pages,
    shoot,
    measure,
    approach: (name) => profiler.approach(exampleNamed(name)),
    openMarked: () => profiler.openMarked(),
    reopen: (rounds) => profiler.reopen(rounds),
  };
}

const list: ScreenshotPage["list"] = () =>
  allScreenExamples().map(({ name, screen, file }) => {
    // Compares prototypes, because no window has been created yet. A screen without a class counts
    // as having no tabs.
    return { name, screen, file, hasTabs: ViewGroup.getClass(screen)?.prototype instanceof MutiWindow };
  });

async function shoot(request: ScreenshotRequest) {
  const screenExample = exampleFor(request);
  const shots: Screenshot[] = [];
  const take = async (name: string, page?: string) => {
    // Taken before the texts and pictures are checked, so the shot exists whatever the checks
    // report.
    shots.push({ name, page, ...(await film(screenExample)) });
    for (const text of rawTexts())
      console.error(`${name} shows a text that isn't meant for players: "${text}"`);
    for (const painting of squashedPictures())
      console.error(`${painting} has distorted proportions in ${name}`);
  };
  try {
    await tour.approach(screenExample);
    // Texts are painted when they first become visible, and the series of screenshots also shows what is behind the new
    // screen.
    if (screenExample.example.strip) stage.draw();
    const view = await tour.open(screenExample);
    await take(screenExample.name, pageOf(view));
    // Tabs are turned just for an example that is named like its screen. Each tab's shot carries
    // the page's name twice, as `name` for the file and as `page`, by which the command finds a
    // single page.
    if (request.withTabs && screenExample.name === screenExample.screen)
      for await (const page of tour.turnTabs(view)) await take(page, page);
  } catch (error) {
    // An error while approaching, opening or turning tabs ends up here. Shots taken before it are
    // kept, and one more shows where the screen got stuck.
    console.error(error);
    await take(screenExample.name);
  }
  const lines = errorMonitor
    .take()
    .map(({ message, cause }) => (cause instanceof Error ? `${message}\n${placeOf(cause)}` : message));
  errorMonitor.verify();
  return { shots, errors: [...new Set(lines)] };
}

async function measure(name: string, seconds: number) {
  // The visit is over before the marks begin, so the draw calls returned belong to the `seconds`
  // after it.
  await tour.visit(exampleNamed(name));
  return markFramesInTrace(canvas, () => client.wait(seconds));
}

const placeOf = ({ stack = "" }: Error) =>
  stack
    .split("\n")
    .filter((line) => /^\s+at /.test(line))
    .slice(0, 4)
    .join("\n")
    .replace(/ \(http.*/g, "");

/**
 * The fallback lets screens without an example be photographed too, opened with no options.
 */
const exampleNamed = (name: string): ScreenExample =>
  allScreenExamples().find((one) => one.name === name) ?? { name, screen: name, example: {} };

/**
 * `withTabs` is taken out so that it doesn't end up in the example. What remains in `overrides`
 * replaces the example's values key by key.
 */
function exampleFor({ name, taps, wait, withTabs: _, ...overrides }: ScreenshotRequest): ScreenExample {
  const screenExample = exampleNamed(name);
  const example = { ...screenExample.example, ...overrides };
  if (taps.length === 0 && wait === 0) return { ...screenExample, example };
  const after = async () => {
    // The example's own steps come first, then the taps, then the waiting, so the taps find the
    // screen as the example leaves it.
    await screenExample.example.after?.(client);
    for (const [index, tap] of taps.entries()) {
      // Gives a screen opened by the previous tap time to appear. No time passes before the first
      // tap.
      if (index > 0) await client.wait(OPENING_SECONDS);
      // "OtherView:path" is reversed to path and screen. A tap without a colon has just a path,
      // and the example's screen is used.
      const [path = "", screen = screenExample.screen] = tap.split(":").reverse();
      await client.tap(screen, path);
    }
    await client.wait(wait);
  };
  return { ...screenExample, example: { ...example, after } };
}

async function film({ example: { strip = { frames: 1, every: 0 }, area } }: ScreenExample) {
  const frames = [photograph(area)];
  // Without a strip the loop is skipped, since one frame is already there. With 3 frames it waits
  // twice.
  while (frames.length < strip.frames) {
    await client.wait(strip.every);
    frames.push(photograph(area));
  }
  return { frames, every: strip.every };
}

function photograph(area?: number[]) {
  // Drawing and reading follow each other without an `await`, because the browser may clear a
  // WebGL canvas after showing it.
  stage.draw();
  if (!area) return canvas.toDataURL();
  const [left, top, width, height] = area.map((units) => units * stage.scale);
  const cut = Object.assign(document.createElement("canvas"), { width, height });
  // Shifting the whole canvas by the negative offset puts the area's corner at 0,0; whatever lies
  // outside the small canvas is cut off.
  cut.getContext("2d", { willReadFrequently: true })?.drawImage(canvas, -left, -top);
  return cut.toDataURL();
}

// Both listeners are added before `start` is called, so they also catch what goes wrong while the
// client starts.
addEventListener("error", ({ error }) => console.error(error));
addEventListener("unhandledrejection", ({ reason }) => console.error(reason));
globalThis.screenshotPage = start();
