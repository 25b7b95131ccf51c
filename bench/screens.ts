import { availableParallelism } from "node:os";
import { setTimeout } from "node:timers/promises";
import { CommandError } from "../tools/commandErrors";
import { ensureContent } from "../tools/content/ensureContent";
import { didYouMean } from "../tools/content/Mistake";
import type { FrameTime, LeakCounts } from "../tools/picture/pageProtocol";
import { type ScreenWorker, startWorker } from "./screens/startWorker";
import { phoneSlowdown } from "./slowPhoneEstimate";
import type { Report } from "./timing";

/** Milliseconds of a frame on a slow phone while a screen opens. */
const LIMIT = 100;
/**
 * Per screen. Other programs can only make a frame longer, so the shortest counts, and only screens over the limit are
 * measured again.
 */
const TRIES = 12;
const ROUNDS = 20;
const PROCESSES = availableParallelism();
/** Fewer, because even waiting browser pages slow each other down. */
const RETRY_PROCESSES = 2;
/** Until the browser pages that have prepared their screens are idle. */
const IDLE_MS = 2000;
const KINDS = ["nodes", "listeners", "timers", "textures"] as const;
/** The gallery isn't part of the game, and the login screen has its own benchmark. */
const NOT_MEASURED = /^(LoginView$|Gallery)/;
const NEVER_CLOSES = "MainUIView";
/** In measured screens. */
const PROGRESS_INTERVAL = 40;
/** SCREENS=Bag measures only screens whose name contains "Bag", and EVERY=1 prints all results. */
const { SCREENS = "" } = process.env;
const WANTED = new RegExp(SCREENS);

interface ScreenCost {
  name: string;
  /** Of each measurement, in ms on a slow phone. */
  longestFrames: number[];
  /** Before and after the screen was opened and closed many times. */
  held?: { first: LeakCounts; last: LeakCounts };
}

/**
 * Measures the longest frame while a screen opens, and what the screen leaks. Each screen is opened as in its first
 * example, in a new page, where its code hasn't run yet: as the first window if the game allows that, otherwise as the
 * second.
 */
export default async function (report: Report) {
  const { costs, unmeasured } = await measureAll();
  report("screens that couldn't be measured", unmeasured.length, 0, unmeasured.join(", "));
  if (costs.length === 0) return;
  const slowest = costs.toSorted((a, b) => frameTimeOf(b) - frameTimeOf(a));
  for (const cost of slowest.slice(0, 5)) {
    const all = cost.longestFrames.map(Math.round).join(" ");
    report(`longest frame, ms on a slow phone: ${cost.name}`, frameTimeOf(cost), LIMIT, all);
  }
  const slow = slowest.filter((cost) => frameTimeOf(cost) > LIMIT);
  const middle = frameTimeOf(slowest[slowest.length >> 1]);
  report(
    "that of the middle screen",
    middle,
    undefined,
    `${slow.length} of ${costs.length} are over ${LIMIT}`,
  );

  for (const kind of KINDS) {
    const grown = costs
      .map(({ name, held }) => ({ name, more: held ? held.last[kind] - held.first[kind] : 0 }))
      .sort((a, b) => b.more - a.more);
    const note = grown.filter(({ more }) => more > 0).map(({ name, more }) => `${name} +${more}`);
    report(
      `opened and closed ${ROUNDS} times: most ${kind} more`,
      grown[0].more,
      ROUNDS / 4,
      note.slice(0, 5).join(", "),
    );
  }
}

async function measureAll() {
  await ensureContent();
  // Only one at first: if no browser is installed, it installs one.
  const workers = [startWorker()];
  const costs: ScreenCost[] = [];
  const unmeasured: string[] = [];
  try {
    const examples = await workers[0].ask("list");
    const names = examples
      .filter(
        ({ screen }, index) =>
          examples.findIndex((other) => other.screen === screen) === index && !NOT_MEASURED.test(screen),
      )
      .map(({ name }) => name);
    for (const name of names) if (WANTED.test(name)) costs.push({ name, longestFrames: [] });
    if (costs.length === 0)
      throw new CommandError(`No measured screen matches SCREENS=${SCREENS}${didYouMean(SCREENS, names)}`);
    while (workers.length < PROCESSES) workers.push(startWorker());
    unmeasured.push(...(await measure(workers, costs, ROUNDS)));
    for (let tries = 1; tries < TRIES; tries++) {
      const slow = costs.filter((cost) => frameTimeOf(cost) > LIMIT && !unmeasured.includes(cost.name));
      unmeasured.push(...(await measure(workers.slice(0, RETRY_PROCESSES), slow, 0)));
    }
  } finally {
    for (const worker of workers) worker.end();
  }
  return { costs: costs.filter(({ name }) => !unmeasured.includes(name)), unmeasured };
}

/**
 * Opens each screen another `rounds` times after measuring it. Screens are prepared and repeated in parallel, but while
 * one opening is measured, everything else waits. Returns the names of screens that failed.
 */
async function measure(workers: ScreenWorker[], costs: ScreenCost[], rounds: number) {
  const failed = new Set<string>();
  const attempt = ({ name }: ScreenCost, work: Promise<unknown>) =>
    work.catch((error) => {
      failed.add(name);
      console.error(`  ${name}: ${error.message}`);
    });
  let leaving: Promise<unknown>[] = [];
  for (let at = 0; at < costs.length; at += workers.length) {
    const group = costs
      .slice(at, at + workers.length)
      .map((cost, index) => ({ cost, worker: workers[index] }));
    await Promise.all([
      ...leaving,
      ...group.map(({ cost, worker }) => attempt(cost, worker.ask("approach", cost.name))),
    ]);
    await setTimeout(IDLE_MS);
    // Only valid for this group, because other programs may slow the machine down for minutes.
    let yardstick = Number.POSITIVE_INFINITY;
    const longest = new Map<ScreenCost, number>();
    for (const { cost, worker } of group)
      if (!failed.has(cost.name))
        await attempt(
          cost,
          worker.ask("timeOpening").then((times) => {
            yardstick = Math.min(yardstick, times.yardstick);
            longest.set(cost, longestOf(times.frames));
          }),
        );
    for (const [cost, time] of longest) cost.longestFrames.push(phoneSlowdown(yardstick) * time);
    leaving = group.map(({ cost, worker }) =>
      attempt(cost, leave(worker, cost, failed.has(cost.name) ? 0 : rounds)),
    );
    const done = at + group.length;
    if (done < costs.length && Math.floor(done / PROGRESS_INTERVAL) > Math.floor(at / PROGRESS_INTERVAL))
      printProgress(costs, done);
  }
  await Promise.all(leaving);
  return failed;
}

/** Measuring all screens takes long and may be stopped before the final report. */
function printProgress(costs: ScreenCost[], done: number) {
  const slow = costs.slice(0, done).filter((cost) => frameTimeOf(cost) > LIMIT);
  const named = slow.map((cost) => `${cost.name} ${Math.round(frameTimeOf(cost))}`).join(", ");
  console.log(`  ${done} of ${costs.length}; over ${LIMIT}: ${named || "none"}`);
}

async function leave(worker: ScreenWorker, cost: ScreenCost, rounds: number) {
  const held = await worker.ask("leave", cost.name.startsWith(NEVER_CLOSES) ? 0 : rounds);
  cost.held ??= held;
  if (process.env.EVERY) console.log(`    ${JSON.stringify(cost)}`);
}

const frameTimeOf = ({ longestFrames }: ScreenCost) => Math.min(...longestFrames);

/** Only the longest task before a frame counts, because a browser may draw between any two tasks. */
function longestOf(frames: FrameTime[]) {
  if (frames.length === 0) throw new Error("the trace contains no frame from opening the screen");
  return Math.max(...frames.map(({ own, longestTask }) => own + longestTask));
}
