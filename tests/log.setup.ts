import { format } from "node:util";
import { afterAll, beforeEach } from "vitest";

const SHOWN_LINES = 20;

// The client's log is only shown if a test fails. The tests' own output always appears.
const lines: string[] = [];
const { debug, log, warn } = console;

for (const [kind, write] of Object.entries({ debug, log, warn })) {
  Object.assign(console, {
    [kind](...parts: unknown[]) {
      const caller = new Error().stack?.split("\n")[2] ?? "";
      if (caller.includes(".test.ts")) write(...parts);
      else lines.push(format(...parts));
    },
  });
}
// The next test file may run in the same process.
afterAll(() => void Object.assign(console, { debug, log, warn }));

beforeEach(({ onTestFailed }) => {
  lines.length = 0;
  onTestFailed(() => {
    if (lines.length > 0) console.info(lines.slice(-SHOWN_LINES).join("\n"));
  });
});
