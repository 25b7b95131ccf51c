import { openStudio } from "../tools/picture/openStudio";
import type { FrameTime, Holdings } from "../tools/picture/orders";
import type { Report } from "./Report";

/** A weak phone's processor takes so many times as long as this machine's. */
const SLOWER = 6;
/** Milliseconds on that phone. */
const LIMIT = 100;
/** A busy machine makes the processor's time longer too, never shorter: what is over the limit has so many more tries. */
const RETRIES = 5;
/** So many screens are opened before them; until then the browser is still compiling what all windows share. */
const FORERUNNERS = 6;
const ROUNDS = 20;
const KINDS = ["nodes", "listeners", "timers", "textures"] as const;
/** What never closes while there is a game, and the sheets of widgets, which are no part of it. */
const LEFT_OUT = /^(MainUIView$|LoginView$|Gallery)/;
/** With SCREENS=Bag only those whose name holds that; with EVERY=1 the figures of each are printed. */
const WANTED = new RegExp(process.env.SCREENS ?? "");

interface ScreenCost {
  name: string;
  /** Milliseconds on the weak phone, in its first opening. */
  longestFrame: number;
  /** Before and after it was opened and closed many times. */
  first: Holdings;
  last: Holdings;
}

/** Every screen, reached by its example in a browser: how long its opening holds a frame, and what it leaves behind. */
export default async function (report: Report) {
  const { costs, unmeasured } = await measureAll();
  report("screens that couldn't be measured", unmeasured.length, 0, unmeasured.join(", "));
  if (costs.length === 0) return;
  for (let retry = 0; retry < RETRIES && costs.some(isSlow); retry++) await timeAgain(costs);
  const slowest = costs.toSorted((a, b) => b.longestFrame - a.longestFrame);
  for (const { name, longestFrame } of slowest.slice(0, 5))
    report(`longest frame, ms at a sixth of the speed: ${name}`, longestFrame, LIMIT);
  const slow = slowest.filter(isSlow);
  const middle = slowest[slowest.length >> 1].longestFrame;
  report(
    "that of the middle screen",
    middle,
    undefined,
    `${slow.length} of ${costs.length} are over ${LIMIT}`,
  );

  for (const kind of KINDS) {
    const grown = costs
      .map(({ name, first, last }) => ({ name, more: last[kind] - first[kind] }))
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
  const studio = await openStudio(720, 1280, 1);
  const costs: ScreenCost[] = [];
  const unmeasured: string[] = [];
  try {
    const screens = studio.stops.filter(
      ({ screen }, index, all) => all.findIndex((other) => other.screen === screen) === index,
    );
    for (const { name, screen } of screens) {
      if (LEFT_OUT.test(screen) || !WANTED.test(name)) continue;
      try {
        const longestFrame = longestOf(await studio.timeOpening(name));
        let held = await studio.reopen(ROUNDS);
        // The home screen lives on behind, and now and then brings a few things of its own. What leaks grows again.
        if (KINDS.some((kind) => held.last[kind] > held.first[kind])) held = await studio.reopen(ROUNDS);
        costs.push({ name, longestFrame, ...held });
        if (process.env.EVERY) console.log(`    ${JSON.stringify(costs.at(-1))}`);
      } catch (error) {
        unmeasured.push(name);
        console.error(`  ${name}: ${String(error).split("\n")[0]}`);
      }
    }
  } finally {
    await studio.close();
  }
  return { costs, unmeasured };
}

const isSlow = ({ longestFrame }: ScreenCost) => longestFrame > LIMIT;

/** The slow ones once more, in a new page: again it is their first opening, after some of the others. */
async function timeAgain(costs: ScreenCost[]) {
  const studio = await openStudio(720, 1280, 1);
  try {
    for (const cost of [
      ...costs.filter((one) => !isSlow(one)).slice(0, FORERUNNERS),
      ...costs.filter(isSlow),
    ])
      cost.longestFrame = Math.min(cost.longestFrame, longestOf(await studio.timeOpening(cost.name)));
  } finally {
    await studio.close();
  }
}

/** A browser may draw between any two tasks, so a frame waits for the longest of them and for its own work. */
function longestOf(frames: FrameTime[]) {
  if (frames.length === 0) throw new Error("no frame of its opening was traced");
  return SLOWER * Math.max(...frames.map(({ own, longestTask }) => own + longestTask));
}
