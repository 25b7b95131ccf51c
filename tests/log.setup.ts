import { format } from "node:util";
import { beforeEach } from "vitest";

/** So many of the last lines are shown. */
const SHOWN_LINES = 20;

// What the client logs shows only when a test fails; a test's own lines show as ever.
const lines: string[] = [];

for (const kind of ["debug", "log", "warn"] as const) {
  const write = console[kind];
  console[kind] = (...parts) => {
    const caller = new Error().stack?.split("\n")[2] ?? "";
    if (caller.includes(".test.ts")) write(...parts);
    else lines.push(format(...parts));
  };
}

beforeEach(({ onTestFailed }) => {
  lines.length = 0;
  onTestFailed(() => {
    if (lines.length > 0) console.info(lines.slice(-SHOWN_LINES).join("\n"));
  });
});
