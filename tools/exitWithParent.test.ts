import { spawn } from "node:child_process";
import { once } from "node:events";
import { onTestFinished, test } from "vitest";

const SERVERS = `
  import { onParentExit } from ${JSON.stringify(new URL("./exitWithParent.ts", import.meta.url).href)};
  onParentExit(() => process.exit());
  setInterval(() => {}, 1000);
  console.log("they stand");
`;
/** Script that starts the servers as npm does, through a shell. */
const NPM = `
  const env = { ...process.env, SERVERS: ${JSON.stringify(SERVERS)}, npm_lifecycle_event: "start" };
  const words = ["-c", '"' + process.execPath + '" --import tsx --input-type=module --eval "$SERVERS"; true'];
  require("child_process").spawn("sh", words, { env, stdio: "inherit" });
`;

test.skipIf(process.platform === "win32")(
  "the servers stop when npm ends, even if it is killed",
  async () => {
    const npm = spawn(process.execPath, ["--eval", NPM], {
      detached: true,
      stdio: ["ignore", "pipe", "inherit"],
    });
    onTestFinished(() => {
      try {
        process.kill(-npm.pid!, "SIGKILL");
      } catch {} // All processes have already ended.
    });
    await once(npm.stdout, "data");
    npm.kill("SIGKILL");
    // npm's output closes only when npm, the shell and the servers, which all write to it, have ended.
    await once(npm.stdout, "close");
  },
);
