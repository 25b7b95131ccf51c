import { availableParallelism } from "node:os";
import { setTimeout } from "node:timers/promises";
import { ensureContent } from "../tools/content/ensureContent";
import type { FrameTime, LeakCounts } from "../tools/picture/pageProtocol";
import { phoneSlowdown } from "./phone";
import type { Report } from "./Report";
import { type ScreenWorker, startWorker } from "./screens/startWorker";

/** Milliseconds on a weak phone. */
const LIMIT = 100;
/** Other programs can only lengthen a frame, so the least of several figures counts. Who is above the limit tries again. */
const TRIES = 6;
const ROUNDS = 20;
/** Screens that get ready side by side. */
const LANES = availableParallelism();
/** Milliseconds after which they have come to rest. */
const SETTLING = 300;
const KINDS = ["nodes", "listeners", "timers", "textures"] as const;
/** The sheets of widgets are no part of the game, and the login screen has a bench of its own. */
const LEFT_OUT = /^(LoginView$|Gallery)/;
const NEVER_CLOSES = "MainUIView";
/** So many screens, and it tells how far it has come. */
const STRETCH = 40;
/** With SCREENS=Bag only those whose name holds that; with EVERY=1 the figures of each are printed. */
const WANTED = new RegExp(process.env.SCREENS ?? "");

interface ScreenCost {
  name: string;
  /** Milliseconds on a weak phone, of each time that it was measured. */
  longestFrames: number[];
  /** Before and after it was opened and closed many times. */
  held?: { first: LeakCounts; last: LeakCounts };
}

/**
 * Every screen, reached by its example in a browser: how long its opening holds a frame, and what it leaves behind.
 * Each has a new page, whose code has not run yet, and is its first window if a player's can be that; else its second.
 */
export default async function (report: Report) {
  const { costs, unmeasured } = await measureAll();
  report("screens that couldn't be measured", unmeasured.length, 0, unmeasured.join(", "));
  if (costs.length === 0) return;
  const slowest = costs.toSorted((a, b) => figureOf(b) - figureOf(a));
  for (const cost of slowest.slice(0, 5)) {
    const all = cost.longestFrames.map(Math.round).join(" ");
    report(`longest frame, ms on a weak phone: ${cost.name}`, figureOf(cost), LIMIT, all);
  }
  const slow = slowest.filter((cost) => figureOf(cost) > LIMIT);
  const middle = figureOf(slowest[slowest.length >> 1]);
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
  // On a machine without a browser the first lane installs one.
  const lanes = [startWorker()];
  const costs: ScreenCost[] = [];
  const unmeasured: string[] = [];
  try {
    const stops = await lanes[0].ask("list");
    while (lanes.length < LANES) lanes.push(startWorker());
    const screens = stops.filter(
      ({ name, screen }, index) =>
        stops.findIndex((other) => other.screen === screen) === index &&
        !LEFT_OUT.test(screen) &&
        WANTED.test(name),
    );
    for (const { name } of screens) costs.push({ name, longestFrames: [] });
    unmeasured.push(...(await measure(lanes, costs, ROUNDS)));
    // In rounds, so that no busy minute of the machine decides about a screen.
    for (let tries = 1; tries < TRIES; tries++) {
      const slow = costs.filter((cost) => figureOf(cost) > LIMIT && !unmeasured.includes(cost.name));
      unmeasured.push(...(await measure(lanes, slow, 0)));
    }
  } finally {
    for (const lane of lanes) lane.end();
  }
  return { costs: costs.filter(({ name }) => !unmeasured.includes(name)), unmeasured };
}

/**
 * Opens each screen in a new page, and then so many times again. Both the way there and the repetitions go on side by
 * side; but while one opening is timed, all else stands still. The answer names those that failed.
 */
async function measure(lanes: ScreenWorker[], costs: ScreenCost[], rounds: number) {
  const failed = new Set<string>();
  const attempt = ({ name }: ScreenCost, work: Promise<unknown>) =>
    work.catch((error) => {
      failed.add(name);
      console.error(`  ${name}: ${error.message}`);
    });
  let leaving: Promise<unknown>[] = [];
  for (let at = 0; at < costs.length; at += lanes.length) {
    const group = costs.slice(at, at + lanes.length).map((cost, index) => ({ cost, lane: lanes[index] }));
    await Promise.all([
      ...leaving,
      ...group.map(({ cost, lane }) => attempt(cost, lane.ask("approach", cost.name))),
    ]);
    await setTimeout(SETTLING);
    // Other programs slow a machine down for minutes, so each group has a yardstick of its own.
    let yardstick = Number.POSITIVE_INFINITY;
    const longest = new Map<ScreenCost, number>();
    for (const { cost, lane } of group)
      if (!failed.has(cost.name))
        await attempt(
          cost,
          lane.ask("timeOpening").then((times) => {
            yardstick = Math.min(yardstick, times.yardstick);
            longest.set(cost, longestOf(times.frames));
          }),
        );
    for (const [cost, time] of longest) cost.longestFrames.push(phoneSlowdown(yardstick) * time);
    leaving = group.map(({ cost, lane }) =>
      attempt(cost, leave(lane, cost, failed.has(cost.name) ? 0 : rounds)),
    );
    const done = at + group.length;
    if (done < costs.length && Math.floor(done / STRETCH) > Math.floor(at / STRETCH)) tellOf(costs, done);
  }
  await Promise.all(leaving);
  return failed;
}

/** A whole run takes long, and may have to be ended before its report. */
function tellOf(costs: ScreenCost[], done: number) {
  const slow = costs.slice(0, done).filter((cost) => figureOf(cost) > LIMIT);
  const named = slow.map((cost) => `${cost.name} ${Math.round(figureOf(cost))}`).join(", ");
  console.log(`  ${done} of ${costs.length}; over ${LIMIT}: ${named || "none"}`);
}

async function leave(lane: ScreenWorker, cost: ScreenCost, rounds: number) {
  const held = await lane.ask("leave", cost.name.startsWith(NEVER_CLOSES) ? 0 : rounds);
  cost.held ??= held;
  if (process.env.EVERY) console.log(`    ${JSON.stringify(cost)}`);
}

const figureOf = ({ longestFrames }: ScreenCost) => Math.min(...longestFrames);

/** A browser may draw between any two tasks, so a frame waits for the longest of them and for its own work. */
function longestOf(frames: FrameTime[]) {
  if (frames.length === 0) throw new Error("the trace contains no frame from opening the screen");
  return Math.max(...frames.map(({ own, longestTask }) => own + longestTask));
}
