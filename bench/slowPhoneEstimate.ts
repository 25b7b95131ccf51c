import type { Page } from "playwright-core";

/**
 * Estimates how long something takes on a slow phone, whatever machine this is. Both are compared by a yardstick, a
 * piece of work that is always the same. Other programs can only make a measurement longer, so the shortest of several
 * counts.
 */

const PHONE_YARDSTICK_MS = 40;
const MAX_TRIES = 4;
const PARTS = 100;

let yardstickCount = 0;

/** Compared with this machine, where the yardstick takes `yardstickMs`. */
export const phoneSlowdown = (yardstickMs: number) => PHONE_YARDSTICK_MS / yardstickMs;

export async function minOfRetries(limit: number, measure: () => Promise<number>) {
  let min = Number.POSITIVE_INFINITY;
  for (let tries = 0; tries < MAX_TRIES && min > limit; tries++) min = Math.min(min, await measure());
  return min;
}

/**
 * CPU time in ms, in a page where nothing else runs. Use `shortest` to judge the shortest of several short
 * measurements, and `median` for a measurement that takes seconds, because other work on the machine slows down both
 * alike.
 */
export async function timeYardstick(page: Page, runs: number) {
  const readCpuSeconds = await cpuTimeReader(page);
  const times: number[] = [];
  for (let run = 0; run < runs; run++) {
    const before = await readCpuSeconds();
    await page.evaluate(yardstickCode());
    times.push(1000 * ((await readCpuSeconds()) - before));
  }
  times.sort((a, b) => a - b);
  return { shortest: times[0]!, median: times[Math.floor(runs / 2)]! };
}

/**
 * The returned function reads the CPU time of the page's thread so far, in seconds. Only its tasks count, because a
 * browser that simulates a slow processor keeps the thread busy even while it waits.
 */
export async function cpuTimeReader(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  return async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration")?.value ?? Number.NaN;
  };
}

/** Each call returns different code, because new pages and windows also run code that the browser hasn't run before. */
function yardstickCode() {
  const run = ++yardstickCount;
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
