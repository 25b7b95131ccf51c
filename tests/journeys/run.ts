import { readdirSync } from "node:fs";
import { availableParallelism } from "node:os";
import { CLIENT_DIR } from "../../sandbox/buildFolders";
import { builtClient, startSandbox } from "../../sandbox/servers";
import { type Journey, JourneyContext } from "./JourneyContext";

const HELPERS = ["run.ts", "JourneyContext.ts"];
/** Draws the whole game again, which slows down all others. So it only runs if it is asked for, as `npm test` does. */
const ALONE = "firstStart";
/** They start first, so that the run doesn't end waiting for one of them. */
const SLOWEST = ["firstMinute", "login"];

/**
 * Journeys mostly wait, but rendering in software needs the processor, and `npm test` runs the unit tests beside them.
 */
const SIDE_BY_SIDE = Math.max(1, Math.floor(availableParallelism() * 0.4));

async function allJourneys() {
  const files = readdirSync(import.meta.dirname).filter((file) => !HELPERS.includes(file));
  const modules: Record<string, Journey>[] = await Promise.all(files.map((file) => import(`./${file}`)));
  const isSlow = ({ name }: Journey) => SLOWEST.includes(name);
  return modules.flatMap(Object.values<Journey>).sort((a, b) => Number(isSlow(b)) - Number(isSlow(a)));
}

async function runJourney(journey: Journey) {
  const start = performance.now();
  const sandbox = await startSandbox({
    port: 0,
    commands: true,
    page: builtClient(CLIENT_DIR),
  });
  const context = new JourneyContext(sandbox, journey.name);
  try {
    await journey(context);
    context.check();
    console.log(`  ✓ ${journey.name} (${((performance.now() - start) / 1000).toFixed(1)} s)`);
    return true;
  } catch (error) {
    console.error(`  ✗ ${journey.name}\n${error instanceof Error ? error.stack : error}`);
    await context.pictureAll("failed");
    return false;
  } finally {
    await context.close();
    await sandbox.close();
  }
}

const [, , wanted] = process.argv;
const waiting = (await allJourneys()).filter(({ name }) => (wanted ? name.includes(wanted) : name !== ALONE));
let failed = 0;
await Promise.all(
  Array.from({ length: SIDE_BY_SIDE }, async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) if (!(await runJourney(next))) failed++;
  }),
);
process.exit(failed);
