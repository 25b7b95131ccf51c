import { existsSync, readFileSync } from "node:fs";

/** If the value exceeds its limit, the command fails at the end. */
export type Report = (name: string, value: number, limit?: number, note?: string) => void;

export const FRAME_MS = 1000 / 60;

export const inMicros = (milliseconds: number) => `${(milliseconds * 1000).toFixed(2)} µs`;

/** Linux reports a thread's CPU time here, in nanoseconds. */
const THREAD_TIMES = "/proc/thread-self/schedstat";
const knowsThreads = existsSync(THREAD_TIMES);

/** CPU time of this thread, in ms. */
function workingTime() {
  if (!knowsThreads) return performance.now();
  // Makes Linux update the thread's CPU time.
  process.cpuUsage();
  return Number.parseInt(readFileSync(THREAD_TIMES, "utf8"), 10) / 1e6;
}

/** Milliseconds; on Linux without the time in which other programs used the processor. */
export function timeOf(work: () => unknown) {
  const working = workingTime();
  const start = performance.now();
  work();
  // For short calls the normal clock is more precise than CPU time.
  return Math.min(performance.now() - start, workingTime() - working);
}

/**
 * The shortest time of one call in ms, for each function. The calls alternate, so that other load on the machine
 * affects all equally.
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
