import { spawn } from "node:child_process";
import { existsSync } from "node:fs";
import { RELEASE_DIR } from "../sandbox/folders";
import { ensureContent } from "./content/freshness";

type Step = [name: string, command: string, environment?: Record<string, string>];

const types: Step = ["types", "tsc -p ."];

/** The cheap things first, side by side where each leaves cores free. Journeys go through both builds of the client. */
const everything: Step[][] = [
  [["content", "tsx tools/content/build.ts"]],
  [
    types,
    ["style", "biome ci --colors=off ."],
    ["client", "vite build --logLevel warn"],
    ["release", "vite build --logLevel warn", { FLAVOUR: "release", CLIENT_DIR: RELEASE_DIR }],
  ],
  [["units", "vitest run"]],
  [["journeys", "tsx tests/journeys/run.ts"]],
];

/** What belongs to one feature. */
function stepsOf(feature: string): Step[][] {
  const folders = [`src/GamePackage/Game/Modules/${feature}/`, `sandbox/features/${feature}/`].filter(
    existsSync,
  );
  if (folders.length === 0) throw new Error(`there is no feature ${feature}`);
  return [
    [
      types,
      ["style", `biome ci --colors=off ${folders.join(" ")}`],
      ["rules and client", `vitest run --passWithNoTests ${folders.join(" ")}`],
      ["screens", `vitest run tests/screens -t ^${feature}\\b`],
    ],
  ];
}

const failures: string[] = [];

/** Whatever runs beside others says all that it has to say at its end. */
function run([name, command, environment]: Step, isAlone: boolean) {
  const start = performance.now();
  if (isAlone) console.log(`\n— ${name}`);
  return new Promise<void>((resolve) => {
    const words: Buffer[] = [];
    const child = spawn("npx", ["--no-install", ...command.split(" ")], {
      stdio: isAlone ? "inherit" : "pipe",
      env: { ...process.env, ...environment },
    });
    for (const stream of [child.stdout, child.stderr]) stream?.on("data", (bytes) => words.push(bytes));
    child.on("close", (status) => {
      if (!isAlone) console.log(`\n— ${name}\n${Buffer.concat(words)}`);
      const seconds = ((performance.now() - start) / 1000).toFixed(0);
      console.log(`— ${name}: ${status === 0 ? "well" : "FAILED"} after ${seconds} s`);
      if (status !== 0) failures.push(name);
      resolve();
    });
  });
}

const [feature] = process.argv.slice(2);
const groups = feature ? stepsOf(feature) : everything;
if (feature) ensureContent();
for (const steps of groups) await Promise.all(steps.map((step) => run(step, steps.length === 1)));
console.log(`\n${groups.flat().length - failures.length} passed, ${failures.length} failed`);
process.exitCode = failures.length;
