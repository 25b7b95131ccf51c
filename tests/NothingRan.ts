import type { Reporter, TestModule } from "vitest/node";

/** The exit code of a run that has tried nothing, as after a slip in a test's name. */
export const NO_TEST_RAN = 5;

/** Without it, such a run passes. */
export default class NothingRan implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    const hasRun = modules.some((module) =>
      [...module.children.allTests()].some((test) => ["passed", "failed"].includes(test.result().state)),
    );
    if (hasRun || process.exitCode) return;
    console.error("No test ran.");
    process.exitCode = NO_TEST_RAN;
  }
}
