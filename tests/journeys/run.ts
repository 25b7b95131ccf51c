import { readdirSync } from "node:fs";
import { availableParallelism } from "node:os";
import { CLIENT_DIR } from "../../sandbox/folders";
import { builtClient, startSandbox } from "../../sandbox/servers";
import { type Journey, JourneyContext } from "./JourneyContext";

const HELPERS = ["run.ts", "JourneyContext.ts"];
/** They begin first, so that nobody waits for them alone. */
const LONGEST = ["firstMinute", "login"];

/** Journeys wait more than they work, but software paints their pages. */
const SIDE_BY_SIDE = Math.max(1, Math.floor(availableParallelism() * 0.75));

/** Every function that a file of this folder exports, by its name. */
async function allJourneys() {
  const files = readdirSync(import.meta.dirname).filter((file) => !HELPERS.includes(file));
  const modules: Record<string, Journey>[] = await Promise.all(files.map((file) => import(`./${file}`)));
  const isLong = ({ name }: Journey) => LONGEST.includes(name);
  return modules.flatMap(Object.values<Journey>).sort((a, b) => Number(isLong(b)) - Number(isLong(a)));
}

/** With a browser and servers of its own. The answer is whether it went well. */
async function walk(journey: Journey) {
  const start = performance.now();
  const sandbox = await startSandbox({
    port: 0,
    commands: true,
    page: builtClient(CLIENT_DIR),
  });
  const ground = new JourneyContext(sandbox, journey.name);
  try {
    await journey(ground);
    ground.check();
    console.log(`  ✓ ${journey.name} (${((performance.now() - start) / 1000).toFixed(1)} s)`);
    return true;
  } catch (error) {
    console.error(`  ✗ ${journey.name}\n${error instanceof Error ? error.stack : error}`);
    await ground.pictureAll("failed");
    return false;
  } finally {
    await ground.close();
    await sandbox.close();
  }
}

const waiting = (await allJourneys()).filter(({ name }) => name.includes(process.argv[2] ?? ""));
let failed = 0;
await Promise.all(
  Array.from({ length: SIDE_BY_SIDE }, async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) if (!(await walk(next))) failed++;
  }),
);
process.exit(failed);
