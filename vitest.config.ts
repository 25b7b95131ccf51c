import { defineConfig } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";

/** Ways through the whole game take longest. They begin first, so that the last of them isn't waited for alone. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const isLong = ({ moduleId }: TestSpecification) => moduleId.includes("/tests/");
    const sorted = await super.sort(files);
    return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))];
  }
}

export default defineConfig({
  cacheDir: "build/vite",
  test: {
    projects: [
      { extends: true, test: { name: "client", include: ["{src,tools,tests,bench}/**/*.test.ts"] } },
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
    experimental: { fsModuleCache: true, fsModuleCachePath: "build/vite/modules" },
  },
});
