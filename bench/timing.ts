import { existsSync, readFileSync } from "node:fs";

/** Prints a measured value. If it exceeds its limit, the command fails at the end. */
export type Report = (name: string, value: number, limit?: number, note?: string) => void;

/** Duration of a frame in ms, at 60 frames per second. */
export const FRAME_MS = 1000 / 60;

export const inMicros = (milliseconds: number) => `${(milliseconds * 1000).toFixed(2)} µs`;

/** File in which Linux reports a thread's CPU time in nanoseconds. */
const THREAD_TIMES = "/proc/thread-self/schedstat";
const knowsThreads = existsSync(THREAD_TIMES);

/** Returns the CPU time of this thread in ms, or the normal time if the system doesn't report it. */
function workingTime() {
  if (!knowsThreads) return performance.now();
  // This call makes Linux update the thread's CPU time, which is then read from a file.
  process.cpuUsage();
  return Number.parseInt(readFileSync(THREAD_TIMES, "utf8"), 10) / 1e6;
}

/** Duration of a function call in ms, without the time in which other programs used the processor. */
export function timeOf(work: () => unknown) {
  const working = workingTime();
  const start = performance.now();
  work();
  // Take the smaller value: CPU time leaves out the work of other programs, but for short calls the normal clock is
  // more precise.
  return Math.min(performance.now() - start, workingTime() - working);
}

/**
 * Returns, for each function, the shortest time of one call in ms. The calls alternate, so that other load on the
 * machine affects all equally.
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
