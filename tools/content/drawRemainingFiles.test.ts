import { fork } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { expect, test } from "vitest";

test("if the server process is killed, the drawing ends too: the next start draws the rest", async () => {
  const script = join(mkdtempSync(join(tmpdir(), "drawing-")), "draw.mjs");
  const module = pathToFileURL(join(import.meta.dirname, "drawRemainingFiles.ts")).href;
  writeFileSync(
    script,
    `import { drawRemainingFiles } from ${JSON.stringify(module)};
    setInterval(() => {}, 1000);
    drawRemainingFiles({ undrawn: ["slow.png"], draw: () => new Promise(() => {}) }, "");
    process.send("drawing");`,
  );
  const drawing = fork(script, { execArgv: ["--import", "tsx"] });
  try {
    await once(drawing, "message");
    drawing.disconnect();
    const inTime = { signal: AbortSignal.timeout(10_000) };
    expect(await once(drawing, "exit", inTime)).toEqual([0, null]);
  } finally {
    drawing.kill();
  }
});
