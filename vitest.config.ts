import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{src,sandbox,tools,tests,bench}/**/*.test.ts"],
    setupFiles: ["tests/setup.ts"],
    // A test that starts the whole client reads all of its code first, and the machine may be busy.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
});
