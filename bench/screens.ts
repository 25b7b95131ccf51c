import type { Browser } from "playwright-core";
import { launchBrowser } from "../tools/browser";
import { openStudio } from "../tools/picture/openStudio";
import { type FrameTime, type Holdings, SLOWER } from "../tools/picture/orders";
import type { Report } from "./Report";

/** Milliseconds on that phone. */
const LIMIT = 100;
/** A single figure may be off by a third. One above this is measured again, until so many lie on one side of the limit. */
const DOUBTFUL = 85;
const MAJORITY = 3;
const ROUNDS = 20;
const KINDS = ["nodes", "listeners", "timers", "textures"] as const;
/** The sheets of widgets are no part of the game, and the login screen has a bench of its own. */
const LEFT_OUT = /^(LoginView$|Gallery)/;
const NEVER_CLOSES = "MainUIView";
/** With SCREENS=Bag only those whose name holds that; with EVERY=1 the figures of each are printed. */
const WANTED = new RegExp(process.env.SCREENS ?? "");

type Studio = Awaited<ReturnType<typeof openStudio>>;

interface ScreenCost {
  name: string;
  /** Milliseconds on the weak phone, of each time that it was measured. */
  longestFrames: number[];
  /** Before and after it was opened and closed many times. */
  held?: { first: Holdings; last: Holdings };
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
    report(`longest frame, ms at a sixth of the speed: ${cost.name}`, figureOf(cost), LIMIT, all);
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
  const browser = await launchBrowser();
  const costs: ScreenCost[] = [];
  const unmeasured: string[] = [];
  try {
    const stops = await inNewPage(browser, async (studio) => studio.stops);
    const screens = stops.filter(
      ({ screen }, index) => stops.findIndex((other) => other.screen === screen) === index,
    );
    for (const { name, screen } of screens) {
      if (LEFT_OUT.test(screen) || !WANTED.test(name)) continue;
      try {
        costs.push(await inNewPage(browser, (studio) => measure(studio, name, screen !== NEVER_CLOSES)));
        if (process.env.EVERY) console.log(`    ${JSON.stringify(costs.at(-1))}`);
      } catch (error) {
        unmeasured.push(name);
        console.error(`  ${name}: ${String(error).split("\n")[0]}`);
      }
    }
    // In rounds, so that no busy minute of the machine decides about a screen.
    while (costs.some(isDoubtful))
      for (const { name, longestFrames } of costs.filter(isDoubtful))
        longestFrames.push(longestOf(await inNewPage(browser, (studio) => studio.timeOpening(name))));
  } finally {
    await browser.close();
  }
  return { costs, unmeasured };
}

async function measure(studio: Studio, name: string, closes: boolean): Promise<ScreenCost> {
  const longestFrames = [longestOf(await studio.timeOpening(name))];
  if (!closes) return { name, longestFrames };
  const held = await studio.reopen(ROUNDS);
  // The home screen lives on behind, and now and then brings a few things of its own. What leaks grows again.
  const hasGrown = KINDS.some((kind) => held.last[kind] > held.first[kind]);
  return { name, longestFrames, held: hasGrown ? await studio.reopen(ROUNDS) : held };
}

async function inNewPage<Result>(browser: Browser, use: (studio: Studio) => Promise<Result>) {
  const studio = await openStudio(720, 1280, 1, { browser });
  return use(studio).finally(studio.close);
}

function isDoubtful({ longestFrames: figures }: ScreenCost) {
  const over = figures.filter((figure) => figure > LIMIT).length;
  return figures[0] > DOUBTFUL && Math.max(over, figures.length - over) < MAJORITY;
}

/** The median; of two in the middle the greater. */
const figureOf = ({ longestFrames }: ScreenCost) =>
  longestFrames.toSorted((a, b) => a - b)[longestFrames.length >> 1];

/** A browser may draw between any two tasks, so a frame waits for the longest of them and for its own work. */
function longestOf(frames: FrameTime[]) {
  if (frames.length === 0) throw new Error("no frame of its opening was traced");
  return SLOWER * Math.max(...frames.map(({ own, longestTask }) => own + longestTask));
}
