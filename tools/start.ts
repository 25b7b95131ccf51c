import { existsSync } from "node:fs";
import { networkInterfaces } from "node:os";
import { CLIENT_DIR, CONTENT_DIR } from "../sandbox/folders";
import { CannotStart, startSandbox } from "../sandbox/servers";
import { upToDateClient } from "./client";

const { PORT = "4080", HOST = "localhost", NAMES = "", STATE_FILE = "build/state.json" } = process.env;

if (!existsSync(CONTENT_DIR)) console.log("Drawing the game. The first time takes up to a minute …");
/** With "--dev" the client is served from its sources, and changes show themselves. Only that needs the tools here. */
const page = process.argv.includes("--dev")
  ? await (await import("./fromSources")).fromSources(STATE_FILE)
  : upToDateClient(CLIENT_DIR);
const sandbox = await startSandbox({
  port: Number(PORT),
  host: HOST,
  names: NAMES.split(/[\s,]+/).filter(Boolean),
  state: STATE_FILE,
  commands: true,
  page,
}).catch((error) => {
  console.error(error instanceof CannotStart ? error.message : error);
  process.exit(1);
});

for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.once(signal, stop);
console.log(`\n  Play at ${placesOf(sandbox.address).join("\n       or ")}\n`);

/** A server that listens to the whole house is opened under this machine's names: no browser can go to "everywhere". */
function placesOf(address: string) {
  if (HOST !== "0.0.0.0") return [address];
  const cards = Object.values(networkInterfaces()).flatMap((card = []) => card);
  const outside = cards.filter(({ family, internal }) => family === "IPv4" && !internal);
  return ["localhost", ...outside.map((card) => card.address)].map((name) => address.replace(HOST, name));
}

async function stop() {
  try {
    await sandbox.close();
    process.exit();
  } catch (error) {
    console.error((error as Error).message);
    process.exit(1);
  }
}
