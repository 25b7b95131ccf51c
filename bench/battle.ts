/*
 * Reports what the chapter battle costs, first without a screen and then in a browser. The first
 * part parses the last line printed by a process of its own, and the second measures the frames of
 * a page and separates the warm-up from the rest.
 */
import { openScreenshotPage } from "../tools/picture/openScreenshotPage";
import type { LongRun } from "./battle/longRun";
import { inOwnProcess } from "./inOwnProcess";
import { FRAME_MS, type Report } from "./timing";

/** After the login the browser still compiles code and creates each effect for the first time. */
const WARM_UP_SECONDS = 10;
const MEASURED_SECONDS = 20;

/**
 * Throws for an empty array, because `reduce` gets no initial value.
 */
const meanOf = (times: number[]) => times.reduce((sum, time) => sum + time) / times.length;

/** The chapter battle of a player with all features. */
export default async function (report: Report) {
  await withoutScreen(report);
  await onScreen(report);
}

async function withoutScreen(report: Report) {
  const { timesFaster, growth }: LongRun = JSON.parse((await inOwnProcess("battle/longRun.ts")).at(-1) ?? "");
  // Turns the factor into a duration: 400 times faster gives 0.5 seconds, and the limit of 1
  // demands a factor of at least 200.
  report(
    "200 seconds without a screen, in seconds",
    200 / timesFaster,
    1,
    `${Math.round(timesFaster)} times faster`,
  );
  report("six hours later: more nodes in the battle", growth.nodes, 5);
  report("six hours later: more listeners, of the bus and the clock", growth.listeners + growth.steps, 5);
  report("six hours later: more timers and tweens", growth.timers + growth.tweens, 3);
  report("six hours later: more heap, MB", growth.heap, 5);
}

async function onScreen(report: Report) {
  const screenshotPage = await openScreenshotPage(720, 1280, 0.5);
  try {
    const frames = await screenshotPage.measure("MainUIView", WARM_UP_SECONDS + MEASURED_SECONDS);
    const script = frames.map((frame) => frame.script);
    // Removes the warm-up from `script`: 10 of 30 seconds are the first 600 of 1,800 frames. This
    // has to come before the sort, which destroys the order in time.
    const first = script.splice(
      0,
      Math.round((script.length * WARM_UP_SECONDS) / (WARM_UP_SECONDS + MEASURED_SECONDS)),
    );
    const mean = meanOf(script.sort((a, b) => a - b));
    // Relies on the sorting above: of 1,200 frames this is index 1,140.
    const slow = script[Math.floor(0.95 * script.length)];
    report(
      "on screen: script of a frame / 60 Hz frame",
      mean / FRAME_MS,
      0.25,
      `${mean.toFixed(2)} ms, 1 in 20 over ${slow.toFixed(1)}; ${meanOf(first).toFixed(1)} in the first ${WARM_UP_SECONDS} s`,
    );
    // The maximum includes the frames of the warm-up.
    report(
      "on screen: most draw calls of the home screen",
      Math.max(...frames.map((frame) => frame.drawCalls)),
      40,
    );
  } finally {
    await screenshotPage.close();
  }
}
