import { readdirSync, readFileSync } from "node:fs";
import { defineConfig, type Plugin } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";

/**
 * Tests that play the whole game with the standard client. Those that pass options to `playing` run in their own
 * process, and so do all in the subfolders of `tests`.
 */
const played = ["src", "tests"]
  .flatMap((folder) => {
    const files = readdirSync(folder, { recursive: folder === "src", encoding: "utf8" });
    return files.map((file) => `${folder}/${file.replaceAll("\\", "/")}`);
  })
  .filter((file) => file.endsWith(".test.ts"))
  .filter((file) => /^(const client = )?playing\("\w+"\);$/m.test(readFileSync(file, "utf8")));

/**
 * The slowest tests are in `tests`, in processes of their own. They run first, so that the run doesn't end waiting for
 * one.
 */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const turn = ({ moduleId, project: { name } }: TestSpecification) =>
      name === "client" && moduleId.includes("/tests/") ? -1 : ["played", "client", "rules"].indexOf(name);
    // Tests that share a process run in a row, because only then can they reuse loaded modules.
    return (await super.sort(files)).toSorted((a, b) => turn(a) - turn(b));
  }
}

/**
 * Gives each test project below its own cache of modules that import PixiJS. Otherwise a test could load two copies of
 * PixiJS.
 */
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
      // These files share a process, so a file fails if it leaves changed global values.
      { extends: true, test: { name: "played", include: played, isolate: false } },
      {
        extends: true,
        test: { name: "client", include: ["{src,tools,tests,bench}/**/*.test.ts"], exclude: played },
      },
      // Their state lies in server worlds of their own, so these tests can share loaded modules.
      { extends: true, test: { name: "rules", include: ["sandbox/**/*.test.ts"], isolate: false } },
    ],
    globalSetup: ["tests/temporaryFolder.setup.ts", "tests/content.setup.ts"],
    setupFiles: ["tests/log.setup.ts", "tests/setup.ts"],
    // A test that starts the whole client first loads all of its code, which is slow on a busy machine.
    testTimeout: 420_000,
    hookTimeout: 420_000,
    // Every test file loads PixiJS, and a single bundled file loads several times faster.
    deps: { optimizer: { ssr: { enabled: true, include: ["pixi.js"] } } },
    sequence: { sequencer: LongestFirst },
    reporters: ["default", "./tests/NothingRan.ts"],
    experimental: { fsModuleCache: true, fsModuleCachePath: "build/vite/modules" },
  },
});
