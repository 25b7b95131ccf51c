import "../../tests/setup";
import { launchBrowser } from "../../tools/browser";
import { openStudio } from "../../tools/picture/openStudio";
import type { Holdings } from "../../tools/picture/orders";
import { timeYardstick } from "../phone";
import type { Answer, Question } from "./startLane";

// A process of the bench "screens", with a browser and servers of its own. It does what `startLane` hands on to it.

/** Before each opening; those of all openings count together. */
const YARDSTICKS = 10;

const browser = await launchBrowser();
const emptyPage = await browser.newPage();
const openPage = () => openStudio(720, 1280, 1, { browser });
let studio: Awaited<ReturnType<typeof openPage>> | undefined;

const works = {
  async list() {
    const { stops, close } = await openPage();
    await close();
    return stops;
  },

  /** Gets a new page, whose code has not run yet, as far as the moment before the screen opens. */
  async approach(name: string) {
    studio = undefined;
    studio = await openPage();
    await studio.approach(name);
  },

  async timeOpening() {
    return {
      yardstick: await timeYardstick(emptyPage, YARDSTICKS),
      frames: (await studio?.timeOpening()) ?? [],
    };
  },

  /** Closes the page. Before, opens and closes the screen so many times, and tells what was held before and after. */
  async leave(rounds: number) {
    const left = studio;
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

const hasGrown = ({ first, last }: { first: Holdings; last: Holdings }) =>
  Object.entries(last).some(([kind, count]) => count > first[kind as keyof Holdings]);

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
