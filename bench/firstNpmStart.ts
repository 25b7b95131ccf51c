import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { availableParallelism, loadavg, tmpdir } from "node:os";
import { join } from "node:path";
import type { Report } from "./timing";

/** Of the process that becomes the server, not of those that build the game. User and system time in microseconds. */
const PRINT_CPU_TIME = `data:text/javascript,process.on("exit", () => console.log("usage", ...Object.values(process.cpuUsage())))`;

/** `npm start` without any earlier build, until it prints the game's address. */
export default async function (report: Report) {
  const folder = mkdtempSync(join(tmpdir(), "first-start-"));
  const load = `load ${loadavg()[0].toFixed(0)} on ${availableParallelism()} cores`;
  const start = performance.now();
  const game = spawn(process.execPath, ["--import", "tsx", "--import", PRINT_CPU_TIME, "tools/start.ts"], {
    stdio: ["ignore", "pipe", "inherit"],
    env: {
      ...process.env,
      PORT: "0",
      TMPDIR: folder,
      CACHE_DIR: join(folder, "cache"),
      CONTENT_DIR: join(folder, "content"),
      CLIENT_DIR: join(folder, "client"),
      STATE_FILE: join(folder, "state.json"),
    },
  });
  let output = "";
  let seconds: number | undefined;
  game.stdout.on("data", (text) => {
    output += text;
    if (seconds !== undefined || !output.includes("Play at")) return;
    seconds = (performance.now() - start) / 1000;
    game.kill("SIGTERM");
  });
  await once(game, "close");
  rmSync(folder, { recursive: true, force: true });
  if (seconds === undefined) throw new Error(`the game didn't start:\n${output}`);
  report("first start, seconds", seconds, 20, load);
  const [, user, system] = [...output.matchAll(/^usage (\d+) (\d+)/gm)].at(-1) ?? [];
  report("CPU time of its main process, seconds", (Number(user) + Number(system)) / 1e6);
}
