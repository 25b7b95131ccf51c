import { existsSync, readFileSync } from "node:fs";

/** Milliseconds. */
export const FRAME = 1000 / 60;

export const inMicros = (milliseconds: number) => `${(milliseconds * 1000).toFixed(2)} µs`;

/** Where Linux tells the nanoseconds that a thread has had the processor. */
const THREAD_TIMES = "/proc/thread-self/schedstat";
const knowsThreads = existsSync(THREAD_TIMES);

/** Milliseconds of a clock that stands still while others have the processor, where the system has one. */
function workingTime() {
  if (!knowsThreads) return performance.now();
  // Asking for the process's time brings the thread's up to date.
  process.cpuUsage();
  return Number.parseInt(readFileSync(THREAD_TIMES, "utf8"), 10) / 1e6;
}

/** What a piece of work takes, in milliseconds, on a busy machine as on an idle one. */
export function timeOf(work: () => unknown) {
  const working = workingTime();
  const start = performance.now();
  work();
  // For short work the plain clock is the finer one.
  return Math.min(performance.now() - start, workingTime() - working);
}

/** Best time of one call of each, in milliseconds; taken in turns, so that a busy machine hits all alike. */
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
