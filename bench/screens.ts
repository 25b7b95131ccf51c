import { openStudio } from "../tools/picture/openStudio";
import type { ScreenCost } from "../tools/picture/orders";
import type { Report } from "./Report";

/** A weak phone's processor takes so many times as long as this machine's. */
const SLOWER = 6;
const ROUNDS = 20;
/** What never closes while there is a game. */
const STAYING = ["MainUIView", "LoginView"];
/** With SCREENS=Bag only those whose name holds that; with EVERY=1 the figures of each are printed. */
const WANTED = new RegExp(process.env.SCREENS ?? "");

/** Every screen, reached by its example in a browser: how long its opening holds a frame, and what it leaves behind. */
export default async function (report: Report) {
  const { costs, unmeasured } = await measureAll();
  report("screens that couldn't be measured", unmeasured.length, 0, unmeasured.join(", "));
  if (costs.length === 0) return;
  const slowest = costs.toSorted((a, b) => b.longestFrame - a.longestFrame);
  for (const { name, longestFrame } of slowest.slice(0, 5))
    report(`longest frame, ms at a sixth of the speed: ${name}`, SLOWER * longestFrame, 100);
  const slow = slowest.filter(({ longestFrame }) => SLOWER * longestFrame > 100);
  const middle = slowest[slowest.length >> 1].longestFrame;
  report(
    "that of the middle screen",
    SLOWER * middle,
    undefined,
    `${slow.length} of ${costs.length} are over 100`,
  );

  for (const kind of ["nodes", "listeners", "timers", "textures"] as const) {
    const grown = costs
      .map(({ name, first, last }) => ({ name, more: last[kind] - first[kind] }))
      .sort((a, b) => b.more - a.more);
    // The home screen lives on behind, and brings a few things of its own. What leaks grows in every round.
    const note = grown.filter(({ more }, place) => more >= ROUNDS / 2 || (place === 0 && more > 0));
    report(
      `opened and closed ${ROUNDS} times: most ${kind} more for each time`,
      grown[0].more / ROUNDS,
      0.5,
      note.map(({ name, more }) => `${name} +${more}`).join(", "),
    );
  }
}

async function measureAll() {
  const studio = await openStudio(720, 1280, 1);
  const costs: (ScreenCost & { name: string })[] = [];
  const unmeasured: string[] = [];
  try {
    const screens = studio.stops.filter(
      ({ screen }, index, all) => all.findIndex((other) => other.screen === screen) === index,
    );
    for (const { name, screen } of screens) {
      if (STAYING.includes(screen) || !WANTED.test(name)) continue;
      try {
        costs.push({ name, ...(await studio.measureScreen(name, ROUNDS)) });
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
