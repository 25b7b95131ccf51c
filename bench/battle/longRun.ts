// Prints what some simulated hours of the chapter battle cost and what they have leaked.

import "../../tests/setup";

const { HOUR, MINUTE, startClient } = await import("../../tests/client");

export interface LongRun {
  /**
   * Compared with real time, including the servers. If the machine is so busy that the battle has to wait, this is
   * calculated from CPU time, which also includes garbage collection and compilation on other threads.
   */
  timesFaster: number;
  growth: Record<"nodes" | "listeners" | "steps" | "timers" | "tweens" | "heap", number>;
}

/** After only two hours, the number of nodes still depends on chance. */
const DURATION = 6 * HOUR;

const client = await startClient();
const home = await client.enter("everything");
const scene = await client.until(() => home.battleObj);
const battlefield = await client.until(() => scene.view);

/** The numbers vary during a battle, so only their minimums are compared. */
async function recordSamples() {
  const samples = [];
  for (let second = 0; second < 10 * MINUTE; second++) {
    await client.wait(1);
    // Only the battle's nodes, because buttons on the home screen come and go for hours.
    samples.push({
      ...client.leakCounts(battlefield.node),
      steps: scene.battleUtil.battleTimerMgr.listenerCount,
    });
  }
  globalThis.gc?.();
  return { samples, heap: process.memoryUsage().heapUsed / 2 ** 20 };
}

await client.wait(10 * MINUTE);
const before = await recordSamples();
const [start, startedAt] = [process.cpuUsage(), performance.now()];
await client.wait(DURATION);
const { user, system } = process.cpuUsage(start);
const seconds = Math.min((performance.now() - startedAt) / 1e3, (user + system) / 1e6);
const after = await recordSamples();

const more = (name: keyof (typeof after.samples)[0]) => {
  const [first, last] = [before, after].map(({ samples }) =>
    Math.min(...samples.map((sample) => sample[name])),
  );
  return last - first;
};
const run: LongRun = {
  timesFaster: DURATION / seconds,
  growth: {
    nodes: more("nodes"),
    listeners: more("listeners"),
    steps: more("steps"),
    timers: more("timers"),
    tweens: more("tweens"),
    heap: after.heap - before.heap,
  },
};
process.stdout.write(`\n${JSON.stringify(run)}`, () => process.exit());
