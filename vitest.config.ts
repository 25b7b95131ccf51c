import { readdirSync, readFileSync } from "node:fs";
import { defineConfig, type Plugin } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";

/** A feature's tests that play the whole game, on an ordinary device. Whoever needs another one has a process of their own. */
const played = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => file.endsWith(".test.ts"))
  .map((file) => `src/${file.replaceAll("\\", "/")}`)
  .filter((file) => /^const client = playing\("\w+"\);$/m.test(readFileSync(file, "utf8")));

/** Ways through the whole game take longest. They begin first, so that the last of them isn't waited for alone. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const turn = ({ moduleId, project }: TestSpecification) =>
      moduleId.includes("/tests/") ? -1 : ["played", "client", "rules"].indexOf(project.name);
    // Only neighbours can share what they have loaded.
    return (await super.sort(files)).toSorted((a, b) => turn(a) - turn(b));
  }
}

/** Each project has a PixiJS of its own. What imports it is kept for each, or two of them would meet in one test. */
const ownPixi: Plugin = {
  name: "own-pixi",
  configureVitest({ project, experimental_defineCacheKeyGenerator: define }) {
    const isOurs = (environment: unknown) =>
      Object.values<unknown>(project.vite.environments).includes(environment);
    define(({ environment, sourceCode }) =>
      sourceCode.includes(' from "pixi.js"') && isOurs(environment) ? project.name : undefined);
  },
};

export default defineConfig({
  plugins: [ownPixi],
  cacheDir: "build/vite",
  test: {
    projects: [
      // One client after the other plays in the same process, and a file that leaves something there fails.
      { extends: true, test: { name: "played", include: played, isolate: false } },
      {
        extends: true,
        test: { name: "client", include: ["{src,tools,tests,bench}/**/*.test.ts"], exclude: played },
      },
      // Each world is one of its own, so the rules' tests can share what they have loaded.
      { extends: true, test: { name: "rules", include: ["sandbox/**/*.test.ts"], isolate: false } },
    ],
    globalSetup: ["tests/folder.setup.ts", "tests/content.setup.ts"],
    setupFiles: ["tests/log.setup.ts", "tests/setup.ts"],
    // A test that starts the whole client reads all of its code first, and the machine may be busy.
    testTimeout: 420_000,
    hookTimeout: 420_000,
    // As one file PixiJS is read several times faster, and every test file reads it.
    deps: { optimizer: { ssr: { enabled: true, include: ["pixi.js"] } } },
    sequence: { sequencer: LongestFirst },
    reporters: ["default", "./tests/NothingRan.ts"],
    experimental: { fsModuleCache: true, fsModuleCachePath: "build/vite/modules" },
  },
});
