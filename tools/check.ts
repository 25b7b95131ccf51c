import { spawn } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { RELEASE_DIR } from "../sandbox/buildFolders";
import { NO_TEST_RAN } from "../tests/NothingRan";
import { CommandError, checkProjectFolder, endCommand } from "./commandErrors";
import { ensureContent } from "./content/ensureContent";
import { filesBelow } from "./content/sources";
import { npmProgram } from "./npmProgram";

interface Step {
  name: string;
  /** Name of the npm package whose program runs, and the program's arguments. */
  command: string;
  environment?: Record<string, string>;
  /** Earlier steps in the list, except its first, that must have ended before. */
  needs?: string[];
}

const types: Step = { name: "types", command: "typescript -p ." };
const clientBuild = "vite build --bypass-lock --logLevel warn";

/** Steps in one list run at the same time, except for `needs`. The output of the first one appears at once. */
const everything: Step[][] = [
  [{ name: "content", command: "tsx tools/content/build.ts" }],
  [
    // By default Vitest leaves one processor core unused.
    { name: "units", command: "vitest run --maxWorkers=100%" },
    { name: "client", command: clientBuild },
    {
      name: "release",
      command: clientBuild,
      environment: { FLAVOUR: "release", CLIENT_DIR: RELEASE_DIR, FOR_TESTS: "1" },
    },
    { name: "journeys", command: "tsx tests/journeys/run.ts", needs: ["client", "release"] },
    types,
    { name: "types of the engine", command: "typescript -p tsconfig.engine.json" },
    { name: "style", command: "@biomejs/biome ci --colors=off ." },
  ],
  [{ name: "first start", command: "tsx tests/journeys/run.ts firstStart" }],
];

function stepsOf(feature: string): Step[][] {
  const folders = [moduleOf(feature), `sandbox/features/${feature}/`].filter(existsSync);
  if (folders.length === 0)
    throw new CommandError(`There is no feature ${feature}. Features are the folders in sandbox/features.`);
  const files = folders.flatMap(filesIn);
  const windows = files.filter((file) => file.endsWith(".xml")).flatMap(windowsIn);
  const own = files.filter(isTest);
  const untestedFolders = ["src", "sandbox"].filter((folder) => !own.some((file) => file.startsWith(folder)));
  const tests = own.concat(untestedFolders.length > 0 ? testsOf(files, windows, untestedFolders) : []);
  // The test of a screen is named after the feature that contains the screen's example or class, which may be another
  // one. So select tests by the names of this feature's windows, too.
  const screens = [`^${feature}`, ...windows].map((name) => `${name}\\b`).join("|");
  const steps: Step[] = [
    types,
    { name: "style", command: `@biomejs/biome ci --colors=off ${folders.join(" ")}` },
    { name: "screens", command: `vitest run tests/screens -t ${screens}` },
  ];
  if (tests.length > 0) steps.push({ name: "rules and client", command: `vitest run ${tests.join(" ")}` });
  return [steps];
}

const moduleOf = (feature: string) => `src/GamePackage/Game/Modules/${feature}/`;

const filesIn = (folder: string) => filesBelow(folder).map((file) => file.replaceAll("\\", "/"));

const isTest = (file: string) => file.endsWith(".test.ts");

const windowsIn = (file: string) =>
  [...readFileSync(file, "utf8").matchAll(/<component name="(\w+View)"/g)].map(([, name]) => name);

/**
 * Returns other tests that may cover this feature: those that mention one of its windows, and those of client features
 * that are named like one of its UI packages.
 */
function testsOf(files: string[], windows: string[], untestedFolders: string[]) {
  if (windows.length === 0) return [];
  const names = new RegExp(`\\b(${windows.join("|")})\\b`);
  const screenModules = files.map((file) => moduleOf(/\/screens\/(\w+)\//.exec(file)?.[1] ?? "-"));
  const places = untestedFolders.length > 1 ? [...untestedFolders, "tests"] : untestedFolders;
  return places
    .flatMap(filesIn)
    .filter(isTest)
    .filter(
      (file) =>
        screenModules.some((folder) => file.startsWith(folder)) || names.test(readFileSync(file, "utf8")),
    );
}

async function prepare() {
  checkProjectFolder();
  if (!feature) return everything;
  const steps = stepsOf(feature);
  await ensureContent();
  return steps;
}

const failures: string[] = [];
/** Steps in which no test ran. */
const empty: string[] = [];

async function runTogether([first, ...others]: Step[]) {
  const shown = run(first, true);
  const ended = new Map<string, Promise<() => void>>();
  for (const step of others) {
    const needed = (step.needs ?? []).map((name) => ended.get(name));
    ended.set(
      step.name,
      Promise.all(needed).then(() => run(step)),
    );
  }
  await shown;
  for (const end of ended.values()) (await end)();
}

/**
 * Resolves when the step has ended, to a function that prints its output. With `isShown`, the output is printed at
 * once.
 */
function run({ name, command, environment }: Step, isShown = false) {
  const start = performance.now();
  if (isShown) console.log(`\n— ${name}`);
  return new Promise<() => void>((resolve) => {
    const output: Buffer[] = [];
    const [tool, ...args] = command.split(" ");
    const [node, file] = npmProgram(tool);
    const child = spawn(node, [file, ...args], {
      stdio: isShown ? "inherit" : "pipe",
      env: { ...process.env, ...environment },
    });
    for (const stream of [child.stdout, child.stderr]) stream?.on("data", (bytes) => output.push(bytes));
    child.on("close", (status) => {
      const seconds = ((performance.now() - start) / 1000).toFixed(0);
      const verdict = status === 0 ? "well" : status === NO_TEST_RAN ? "NO TEST RAN" : "FAILED";
      const summary = `— ${name}: ${verdict} after ${seconds} s`;
      if (isShown) console.log(summary);
      if (status === NO_TEST_RAN) empty.push(name);
      else if (status !== 0) failures.push(name);
      resolve(() => {
        if (!isShown) console.log(`\n— ${name}\n${Buffer.concat(output)}\n${summary}`);
      });
    });
  });
}

const [feature] = process.argv.slice(2);
const groups = await prepare().catch(endCommand);
for (const group of groups) await runTogether(group);
const steps = groups.flat();
if (steps.every(({ name, command }) => !command.startsWith("vitest") || empty.includes(name)))
  failures.push("tests");
const passed = steps.filter(({ name }) => !failures.includes(name) && !empty.includes(name));
if (failures.includes("tests")) console.log(`\nThere are no tests for ${feature}.`);
console.log(`\n${passed.length} passed, ${failures.length} failed`);
process.exitCode = failures.length;
