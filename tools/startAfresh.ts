import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

/**
 * Runs `npm start` as after cloning the project, when nothing is built yet. `use` gets the address that it prints. The
 * result is all that it has printed.
 */
export async function startAfresh(use: (address: string) => unknown, nodeOptions: string[] = []) {
  const folder = mkdtempSync(join(tmpdir(), "first-start-"));
  const game = spawn(process.execPath, ["--import", "tsx", ...nodeOptions, "tools/start.ts"], {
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
  const end = once(game, "close");
  let output = "";
  try {
    const address = await new Promise<string>((resolve, reject) => {
      game.stdout.on("data", (text) => {
        output += text;
        const [, printed] = /Play at (\S+)\n/.exec(output) ?? [];
        if (printed) resolve(printed);
      });
      end.then(() => reject(new Error(`the game didn't start:\n${output}`)));
    });
    await use(address);
  } finally {
    game.kill("SIGTERM");
    await end;
    rmSync(folder, { recursive: true, force: true });
  }
  return output;
}
