import { networkInterfaces } from "node:os";
import { parseArgs } from "node:util";
import { CLIENT_DIR } from "../sandbox/folders";
import { type Sandbox, StartupError, startSandbox } from "../sandbox/servers";
import { loadFeatures } from "../sandbox/servers/features";
import { upToDateClient } from "./buildClient";
import { exitBySignal, onParentExit } from "./exitWithParent";
import { Progress } from "./Progress";
import { checkBeforeBuild } from "./preflight";

const EVERYWHERE = "0.0.0.0";

const { values: options, positionals } = parseArgs({
  options: { dev: { type: "boolean" }, host: { type: "boolean" } },
  allowPositionals: true,
});
/** "--host" alone means the whole house. */
const [address = EVERYWHERE] = positionals;
const { PORT = "4080", NAMES = "", STATE_FILE = "build/state.json" } = process.env;
// Not every shell can set a variable for one command. In PowerShell an older npm drops the "--" and takes the option itself.
const isForHouse = options.host || process.env.npm_config_host === "true";
const { HOST = isForHouse ? address : "localhost" } = process.env;

let sandbox: Sandbox | undefined;
let isStopping = false;
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, stop);
onParentExit(() => stop("SIGTERM"));
const leaveFile = await checkBeforeBuild(STATE_FILE).catch(fail);

const progress = new Progress("Drawing the game");
// The rules load while the rest is built. What fails in them is told below, where they are needed.
loadFeatures().catch(() => {});
/** With "--dev" the client is served from its sources, and changes show themselves. Only that needs the tools here. */
const client = options.dev
  ? { page: await (await import("./devServer")).devServerPage(STATE_FILE) }
  : await upToDateClient(CLIENT_DIR, (doing) => progress.tell(doing)).catch(fail);
progress.end();
leaveFile();
sandbox = await startSandbox({
  port: Number(PORT),
  host: HOST,
  names: NAMES.split(/[\s,]+/).filter(Boolean),
  state: STATE_FILE,
  commands: true,
  checksProtocol: true,
  ...client,
}).catch(fail);

console.log(`\n  Play at ${placesOf(sandbox.address).join("\n       or ")}\n`);

/** A server that listens to the whole house is opened under this machine's names: no browser can go to "everywhere". */
function placesOf(address: string) {
  if (HOST !== EVERYWHERE) return [address];
  const cards = Object.values(networkInterfaces()).flatMap((card = []) => card);
  const outside = cards.filter(({ family, internal }) => family === "IPv4" && !internal);
  return ["localhost", ...outside.map((card) => card.address)].map((name) => address.replace(HOST, name));
}

function fail(error: unknown): never {
  console.error(error instanceof StartupError ? error.message : error);
  process.exit(1);
}

/** Ends once all is saved, however often it is told to: a second Ctrl+C mustn't come in between. */
async function stop(signal: NodeJS.Signals) {
  if (isStopping) return;
  isStopping = true;
  // Nobody has played yet.
  if (!sandbox) return exitBySignal(signal);
  try {
    await sandbox.close();
    process.exit();
  } catch (error) {
    console.error((error as Error).message);
    process.exit(1);
  }
}
