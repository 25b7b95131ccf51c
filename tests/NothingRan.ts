import type { Reporter, TestModule } from "vitest/node";

export const NO_TEST_RAN = 5;

/** Vitest would let a run pass in which all tests are skipped. */
export default class NothingRan implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    const hasRun = modules.some((module) =>
      [...module.children.allTests()].some((test) => ["passed", "failed"].includes(test.result().state)),
    );
    if (hasRun || process.exitCode) return;
    console.error("No test ran. Check the names of the test and its file.");
    process.exitCode = NO_TEST_RAN;
  }
}
