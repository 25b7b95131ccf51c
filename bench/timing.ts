import { existsSync, readFileSync } from "node:fs";

/** Duration of a frame in ms. */
export const FRAME = 1000 / 60;

export const inMicros = (milliseconds: number) => `${(milliseconds * 1000).toFixed(2)} µs`;

/** File in which Linux reports a thread's CPU time in nanoseconds. */
const THREAD_TIMES = "/proc/thread-self/schedstat";
const knowsThreads = existsSync(THREAD_TIMES);

/** CPU time of this thread in ms, or the normal time if the system doesn't report it. */
function workingTime() {
  if (!knowsThreads) return performance.now();
  // Updates the thread's CPU time.
  process.cpuUsage();
  return Number.parseInt(readFileSync(THREAD_TIMES, "utf8"), 10) / 1e6;
}

/** Duration of a function call in ms, without the time in which other programs used the processor. */
export function timeOf(work: () => unknown) {
  const working = workingTime();
  const start = performance.now();
  work();
  // For short calls the normal clock is more precise.
  return Math.min(performance.now() - start, workingTime() - working);
}

/**
 * Shortest time of one call of each function, in ms. The calls alternate, so that other load on the machine affects all
 * equally.
 */
export function bestTimes(rounds: number, calls: (() => unknown)[], turns = 12) {
  const best = calls.map(() => Number.POSITIVE_INFINITY);
  for (let turn = 0; turn < turns; turn++)
    calls.forEach((call, index) => {
      const time = timeOf(() => {
        for (let round = 0; round < rounds; round++) call();
      });
      best[index] = Math.min(best[index], time / rounds);
    });
  return best;
}
