import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{src,sandbox,tools,tests,bench}/**/*.test.ts"],
    setupFiles: ["tests/setup.ts"],
  },
});
