import { spawn } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { RELEASE_DIR } from "../sandbox/buildFolders";
import { NO_TEST_RAN } from "../tests/NothingRan";
import { CommandError, checkProjectFolder, endCommand } from "./commandErrors";
import { ensureContent } from "./content/ensureContent";
import { filesBelow } from "./content/sources";
import { packageBinary } from "./npmProgram";

/**
 * A step of the checks: name, command (the package that provides the program, and its arguments) and environment
 * variables.
 */
type Step = [name: string, command: string, environment?: Record<string, string>];

const types: Step = ["types", "typescript -p ."];

/**
 * All steps of the checks. Steps in one list run at the same time, and the output of the first one appears at once. The
 * end-to-end tests ("journeys") need both builds of the client, the normal one and the release build.
 */
const everything: Step[][] = [
  [["content", "tsx tools/content/build.ts"]],
  [
    ["client", "vite build --logLevel warn"],
    [
      "release",
      "vite build --logLevel warn",
      { FLAVOUR: "release", CLIENT_DIR: RELEASE_DIR, FOR_TESTS: "1" },
    ],
  ],
  [
    // Uses all processor cores. By default Vitest leaves one unused.
    ["units", "vitest run --maxWorkers=100%"],
    ["journeys", "tsx tests/journeys/run.ts"],
    types,
    ["types of the engine", "typescript -p tsconfig.engine.json"],
    ["style", "@biomejs/biome ci --colors=off ."],
  ],
];

/** Returns the checks to run for a single feature. */
function stepsOf(feature: string): Step[][] {
  const folders = [moduleOf(feature), `sandbox/features/${feature}/`].filter(existsSync);
  if (folders.length === 0)
    throw new CommandError(`There is no feature ${feature}. Features are the folders in sandbox/features.`);
  const files = folders.flatMap(filesIn);
  const windows = files.filter((file) => file.endsWith(".xml")).flatMap(windowsIn);
  const own = files.filter(isTest);
  const lacking = ["src", "sandbox"].filter((half) => !own.some((file) => file.startsWith(half)));
  const tests = own.concat(lacking.length > 0 ? testsOf(files, windows, lacking) : []);
  // Also run tests by the windows' names: if a window's code is in another feature's folder, the test of its screen is
  // named after that other feature.
  const screens = [`^${feature}`, ...windows].map((name) => `${name}\\b`).join("|");
  const steps: Step[] = [
    types,
    ["style", `@biomejs/biome ci --colors=off ${folders.join(" ")}`],
    ["screens", `vitest run tests/screens -t ${screens}`],
  ];
  if (tests.length > 0) steps.push(["rules and client", `vitest run ${tests.join(" ")}`]);
  return [steps];
}

const moduleOf = (feature: string) => `src/GamePackage/Game/Modules/${feature}/`;

/** Returns the paths of all files in a folder, with "/" on Windows too. */
const filesIn = (folder: string) => filesBelow(folder).map((file) => file.replaceAll("\\", "/"));

const isTest = (file: string) => file.endsWith(".test.ts");

const windowsIn = (file: string) =>
  [...readFileSync(file, "utf8").matchAll(/<component name="(\w+View)"/g)].map(([, name]) => name);

/**
 * Finds more tests for a feature that has no tests of its own in `src`, in `sandbox` or in both (`halves` lists these
 * folders). They are tests that mention one of the feature's windows, and the tests of another feature whose folder
 * contains the code of these windows.
 */
function testsOf(files: string[], windows: string[], halves: string[]) {
  if (windows.length === 0) return [];
  const names = new RegExp(`\\b(${windows.join("|")})\\b`);
  const drawers = files.map((file) => moduleOf(/\/screens\/(\w+)\//.exec(file)?.[1] ?? "-"));
  const places = halves.length > 1 ? [...halves, "tests"] : halves;
  return places
    .flatMap(filesIn)
    .filter(isTest)
    .filter(
      (file) => drawers.some((folder) => file.startsWith(folder)) || names.test(readFileSync(file, "utf8")),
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
/** Names of the checks for which the test runner found no tests. */
const empty: string[] = [];

/**
 * Runs steps of the checks at the same time. The first step's output is printed at once, that of the other steps after
 * it.
 */
async function runTogether([first, ...others]: Step[]) {
  const shown = run(first);
  await Promise.all([shown, ...others.map((step) => run(step, shown))]);
}

/**
 * Runs a step of the checks. With `after`, its output is printed only when `after` has resolved and the step has ended.
 */
function run([name, command, environment]: Step, after?: Promise<void>) {
  const start = performance.now();
  if (!after) console.log(`\n— ${name}`);
  return new Promise<void>((resolve) => {
    const said: Buffer[] = [];
    const [tool, ...words] = command.split(" ");
    const [node, file] = packageBinary(tool);
    const child = spawn(node, [file, ...words], {
      stdio: after ? "pipe" : "inherit",
      env: { ...process.env, ...environment },
    });
    for (const stream of [child.stdout, child.stderr]) stream?.on("data", (bytes) => said.push(bytes));
    child.on("close", async (status) => {
      const seconds = ((performance.now() - start) / 1000).toFixed(0);
      await after;
      if (after) console.log(`\n— ${name}\n${Buffer.concat(said)}`);
      const verdict = status === 0 ? "well" : status === NO_TEST_RAN ? "NO TEST RAN" : "FAILED";
      console.log(`— ${name}: ${verdict} after ${seconds} s`);
      if (status === NO_TEST_RAN) empty.push(name);
      else if (status !== 0) failures.push(name);
      resolve();
    });
  });
}

const [feature] = process.argv.slice(2);
const groups = await prepare().catch(endCommand);
for (const group of groups) await runTogether(group);
const steps = groups.flat();
// A feature may lack tests in `src` or in `sandbox`, but not in both.
if (steps.every(([name, command]) => !command.startsWith("vitest") || empty.includes(name)))
  failures.push("tests");
const passed = steps.filter(([name]) => !failures.includes(name) && !empty.includes(name));
if (failures.includes("tests")) console.log(`\nThere are no tests for ${feature}.`);
console.log(`\n${passed.length} passed, ${failures.length} failed`);
process.exitCode = failures.length;
