import "../../tests/setup";
import { launchBrowser } from "../../tools/browser";
import { openScreenshotPage } from "../../tools/picture/openScreenshotPage";
import type { LeakCounts } from "../../tools/picture/pageProtocol";
import { timeYardstick } from "../phone";
import type { Answer, Question } from "./startWorker";

// A process of the bench "screens", with a browser and servers of its own. It does what `startWorker` hands on to it.

/** Before each opening; those of all openings count together. */
const YARDSTICKS = 10;

const browser = await launchBrowser();
const emptyPage = await browser.newPage();
const openPage = () => openScreenshotPage(720, 1280, 1, { browser });
let screenshotPage: Awaited<ReturnType<typeof openPage>> | undefined;

const works = {
  async list() {
    const { stops, close } = await openPage();
    await close();
    return stops;
  },

  /** Gets a new page, whose code has not run yet, as far as the moment before the screen opens. */
  async approach(name: string) {
    screenshotPage = undefined;
    screenshotPage = await openPage();
    await screenshotPage.approach(name);
  },

  async timeOpening() {
    return {
      yardstick: await timeYardstick(emptyPage, YARDSTICKS),
      frames: (await screenshotPage?.timeOpening()) ?? [],
    };
  },

  /** Closes the page. Before, opens and closes the screen so many times, and tells what was held before and after. */
  async leave(rounds: number) {
    const left = screenshotPage;
    try {
      const held = rounds > 0 ? await left?.reopen(rounds) : undefined;
      // The home screen lives on behind, and now and then brings a few things of its own. What leaks grows again.
      return held && hasGrown(held) ? await left?.reopen(rounds) : held;
    } finally {
      await left?.close();
    }
  },
};

export type Works = typeof works;

const hasGrown = ({ first, last }: { first: LeakCounts; last: LeakCounts }) =>
  Object.entries(last).some(([kind, count]) => count > first[kind as keyof LeakCounts]);

process.on("message", async ({ id, work, about }: Question) => {
  const answer: Answer = { id };
  try {
    answer.result = await works[work](about as never);
  } catch (error) {
    answer.failure = String(error).split("\n")[0];
  }
  // The bench may have been ended meanwhile.
  if (process.connected) process.send?.(answer);
});
process.on("disconnect", () => browser.close().finally(() => process.exit()));
