import { spawnSync } from "node:child_process";
import { RELEASE_DIR } from "../sandbox/folders";

/**
 * Checks everything, the cheap things first: content, types, style, units, both builds of the client, and the
 * journeys in a real browser.
 */
const steps: [name: string, command: string, environment?: Record<string, string>][] = [
  ["content", "tsx tools/content/build.ts"],
  ["types", "tsc -p ."],
  ["style", "biome ci --colors=off ."],
  ["units", "vitest run"],
  ["client", "vite build --logLevel warn"],
  ["release", "vite build --logLevel warn", { FLAVOUR: "release", CLIENT_DIR: RELEASE_DIR }],
  ["journeys", "tsx tests/journeys/run.ts"],
];

const failures: string[] = [];
for (const [name, command, environment] of steps) {
  const start = performance.now();
  console.log(`\n— ${name}`);
  const { status } = spawnSync("npx", ["--no-install", ...command.split(" ")], {
    stdio: "inherit",
    env: { ...process.env, ...environment },
  });
  console.log(
    `— ${name}: ${status === 0 ? "well" : "FAILED"} after ${((performance.now() - start) / 1000).toFixed(0)} s`,
  );
  if (status !== 0) failures.push(name);
}
console.log(`\n${steps.length - failures.length} passed, ${failures.length} failed`);
process.exitCode = failures.length;
