import "../../tests/setup";
import { endCommand } from "../../tools/commandErrors";
import { launchBrowser } from "../../tools/launchBrowser";
import { openScreenshotPage } from "../../tools/picture/openScreenshotPage";
import type { LeakCounts } from "../../tools/picture/pageProtocol";
import { timeYardstick } from "../slowPhoneEstimate";
import type { WorkerReply, WorkerRequest } from "./startWorker";

// A process with its own browser and servers. It runs the tasks that `startWorker` sends.

/** Runs of the yardstick before each opening. */
const YARDSTICKS = 10;

const browser = await launchBrowser().catch(endCommand);
const emptyPage = await browser.newPage();
const openPage = () => openScreenshotPage(720, 1280, 1, { browser });
let screenshotPage: Awaited<ReturnType<typeof openPage>> | undefined;

const tasks = {
  async list() {
    const { examples, close } = await openPage();
    await close();
    return examples;
  },

  /** Prepares a new browser page up to the point where the screen would open. */
  async approach(name: string) {
    screenshotPage = undefined;
    screenshotPage = await openPage();
    await screenshotPage.approach(name);
  },

  async timeOpening() {
    return {
      yardstick: (await timeYardstick(emptyPage, YARDSTICKS)).shortest,
      frames: (await screenshotPage?.timeOpening()) ?? [],
    };
  },

  /** With `rounds`, first looks for leaks: see `ScreenshotPage.reopen`. */
  async leave(rounds: number) {
    const left = screenshotPage;
    try {
      const held = rounds > 0 ? await left?.reopen(rounds) : undefined;
      // The home screen behind sometimes creates objects too, but only a leak grows in the second run as well.
      return held && hasGrown(held) ? await left?.reopen(rounds) : held;
    } finally {
      await left?.close();
    }
  },
};

export type Tasks = typeof tasks;

const hasGrown = ({ first, last }: { first: LeakCounts; last: LeakCounts }) =>
  Object.entries(last).some(([kind, count]) => count > first[kind as keyof LeakCounts]);

process.on("message", async ({ id, task, argument }: WorkerRequest) => {
  const reply: WorkerReply = { id };
  try {
    reply.result = await tasks[task](argument as never);
  } catch (error) {
    reply.failure = String(error).split("\n")[0];
  }
  // The main process may have ended meanwhile.
  if (process.connected) process.send?.(reply);
});
const end = () => browser.close().finally(() => process.exit());
process.on("disconnect", end);
// The main process may have ended while the browser was starting.
if (!process.connected) end();
