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
/** "--host" without an address means all network interfaces. */
const [address = EVERYWHERE] = positionals;
const { PORT = "4080", NAMES = "", STATE_FILE = "build/state.json" } = process.env;
// Also reads npm's own setting, because in PowerShell older versions of npm drop the "--" and take the option
// themselves.
const isForHouse = options.host || process.env.npm_config_host === "true";
const { HOST = isForHouse ? address : "localhost" } = process.env;

let sandbox: Sandbox | undefined;
let isStopping = false;
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, stop);
onParentExit(() => stop("SIGTERM"));
const leaveFile = await checkBeforeBuild(STATE_FILE).catch(fail);

const progress = new Progress("Drawing the game");
// Loads the rules while the rest is being built. Errors are reported below, where the rules are needed.
loadFeatures().catch(() => {});
/**
 * With "--dev" the client is served from its sources, and pages update on changes. The build tools are loaded only
 * then.
 */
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

/**
 * Addresses for players. A server that listens on all interfaces is listed with this machine's addresses, because
 * browsers can't open "0.0.0.0".
 */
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

/** Saves everything, then exits. Later signals, such as a second Ctrl+C, are ignored. */
async function stop(signal: NodeJS.Signals) {
  if (isStopping) return;
  isStopping = true;
  // The servers haven't started, so there is nothing to save.
  if (!sandbox) return exitBySignal(signal);
  try {
    await sandbox.close();
    process.exit();
  } catch (error) {
    console.error((error as Error).message);
    process.exit(1);
  }
}
