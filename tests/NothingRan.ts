import type { Reporter, TestModule } from "vitest/node";

/** Exit code of the test run if no test ran, for example because of a typing error in the test's name. */
export const NO_TEST_RAN = 5;

/** Lets the test run fail if no test ran; Vitest would let it pass. */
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
