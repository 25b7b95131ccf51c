import type { Page } from "playwright-core";

/**
 * What something takes on a weak phone, whatever this machine is like: both are compared by a yardstick, a piece of work
 * that is always the same. Other programs can only lengthen a time, here as there, so the least of several counts.
 */

/** Milliseconds of the yardstick on that phone. */
const YARDSTICK = 40;
const TRIES = 4;
const PARTS = 100;

let made = 0;

/** How many times as long as this machine that phone takes, by the yardstick's time here. */
export const phoneSlowdown = (yardstick: number) => YARDSTICK / yardstick;

/** The least of several times, of which no more are taken than show that the limit holds. */
export async function leastOfRetries(limit: number, measure: () => Promise<number>) {
  let least = Number.POSITIVE_INFINITY;
  for (let tries = 0; tries < TRIES && least > limit; tries++) least = Math.min(least, await measure());
  return least;
}

/** The least milliseconds that the yardstick takes in a page in which nothing else goes on. */
export async function timeYardstick(page: Page, runs: number) {
  const workedSeconds = await cpuTimeOf(page);
  const times: number[] = [];
  for (let run = 0; run < runs; run++) {
    const before = await workedSeconds();
    await page.evaluate(yardstick());
    times.push(1000 * ((await workedSeconds()) - before));
  }
  return Math.min(...times);
}

/** The answer tells the seconds that the page's thread has had the processor; waiting for it doesn't count. */
export async function cpuTimeOf(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  return async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "ThreadTime")?.value ?? Number.NaN;
  };
}

/**
 * Of the kind that fills a page's beginning and the first opening of a window: code that has never run makes small
 * objects and looks them up. No two are the same, or the browser would remember the code.
 */
function yardstick() {
  const run = ++made;
  const parts = Array.from(
    { length: PARTS },
    (_, part) => `
class Part${part} {
  constructor(size) {
    this.size = size;
    this.name = "part ${run} " + size;
    this.places = [size, size + ${part}, size * ${1 + (part % 7)}];
  }
  sum() {
    let sum = ${run};
    for (const place of this.places) sum += place;
    return sum + this.name.length;
  }
}
for (let size = 0; size < 5; size++) {
  const part = new Part${part}(size);
  known.set(part.name + ${part}, { part, sum: part.sum() });
}`,
  );
  return `{ const known = new Map(); ${parts.join("")} }`;
}
