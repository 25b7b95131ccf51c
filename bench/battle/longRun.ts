import "../../tests/setup";

const { MINUTE, startClient } = await import("../../tests/client");

/** Lets the chapter battle run for two hours of a simulated clock, and prints what it cost and what it left. */
export interface LongRun {
  /** By the processor's time, servers included. */
  timesFaster: number;
  growth: Record<"nodes" | "listeners" | "steps" | "timers" | "tweens" | "heap", number>;
}

process.env.CONTENT_DIR ??= "build/content";
const client = await startClient();
const home = await client.enter("everything");
const scene = await client.until(() => home.battleObj);

/** A fight breathes, so what counts is the least of each number in some minutes. */
async function level() {
  const samples = [];
  for (let second = 0; second < 10 * MINUTE; second++) {
    await client.pass(1);
    samples.push({ ...client.counts(), steps: scene.battleUtil.battleTimerMgr.listenerCount });
  }
  globalThis.gc?.();
  return { samples, heap: process.memoryUsage().heapUsed / 2 ** 20 };
}

await client.pass(10 * MINUTE);
const before = await level();
const start = process.cpuUsage();
await client.pass(110 * MINUTE);
const { user, system } = process.cpuUsage(start);
const after = await level();

const more = (name: keyof (typeof after.samples)[0]) => {
  const [first, last] = [before, after].map(({ samples }) =>
    Math.min(...samples.map((sample) => sample[name])),
  );
  return last - first;
};
const run: LongRun = {
  timesFaster: (110 * MINUTE * 1e6) / (user + system),
  growth: {
    ...{ nodes: more("nodes"), listeners: more("listeners"), steps: more("steps") },
    ...{ timers: more("timers"), tweens: more("tweens"), heap: after.heap - before.heap },
  },
};
process.stdout.write(`\n${JSON.stringify(run)}`, () => process.exit());
