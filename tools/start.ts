import { networkInterfaces } from "node:os";
import { parseArgs } from "node:util";
import { CLIENT_DIR } from "../sandbox/buildFolders";
import { type Sandbox, startSandbox } from "../sandbox/servers";
import { loadFeatures } from "../sandbox/servers/loadFeatures";
import { upToDateClient } from "./buildClient";
import { checkBeforeBuild } from "./checkBeforeBuild";
import { CommandError, checkProjectFolder, endCommand } from "./commandErrors";
import { exitBySignal, onParentExit } from "./exitWithParent";
import { Progress } from "./Progress";

const ALL_INTERFACES = "0.0.0.0";
const OPTIONS = "Options are --host (for your whole network) and --port NUMBER.";

const { dev, host, port } = readOptions();
const { NAMES = "", STATE_FILE = "build/state.json" } = process.env;

let sandbox: Sandbox | undefined;
let isStopping = false;
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, stop);
onParentExit(() => stop("SIGTERM"));
const unlockStateFile = await checkBeforeBuild(STATE_FILE).catch(endCommand);

const progress = new Progress("Drawing the game");
// Loads the servers' rules while the client is being built. Errors are reported where the rules are needed.
loadFeatures().catch(() => {});
// The module is imported only if needed, because it loads Vite.
const client = dev
  ? await (await import("./devServer")).devClient(STATE_FILE)
  : await upToDateClient(CLIENT_DIR, (activity) => progress.update(activity)).catch(endCommand);
progress.end();
unlockStateFile();
sandbox = await startSandbox({
  port,
  host,
  names: NAMES.split(/[\s,]+/).filter(Boolean),
  state: STATE_FILE,
  commands: true,
  checksProtocol: true,
  ...client,
}).catch(endCommand);

console.log(`\n  Play at ${addressesOf(sandbox.address).join("\n       or ")}\n`);

/**
 * An address may follow `--host`. In PowerShell, older versions of npm drop the "--" and pass the options as settings
 * of their own.
 */
function readOptions() {
  try {
    checkProjectFolder();
    const { values, positionals } = parseArgs({
      options: {
        dev: { type: "boolean" },
        help: { type: "boolean", short: "h" },
        host: { type: "boolean" },
        port: { type: "string" },
      },
      allowPositionals: true,
    });
    if (values.help) {
      console.log(OPTIONS);
      process.exit();
    }
    const { HOST, PORT, npm_config_host, npm_config_port } = process.env;
    // Without the "--", "--port 5000" arrives as the setting "true" and a separate "5000".
    const separatePort = npm_config_port === "true" && positionals.find((text) => /^\d+$/.test(text));
    const others = positionals.filter((text) => text !== separatePort);
    const [address = ALL_INTERFACES, ...unknown] = others;
    const isForNetwork = values.host || npm_config_host === "true";
    if (unknown.length > 0 || (others.length > 0 && !isForNetwork))
      throw new CommandError(`Unknown option: ${others.at(-1)}. ${OPTIONS}`);
    const port = Number(values.port ?? (separatePort || npm_config_port) ?? PORT ?? 4080);
    if (!Number.isInteger(port) || port < 0 || port > 65_535)
      throw new CommandError("The port must be a number up to 65535.");
    return { dev: values.dev, host: isForNetwork ? address : (HOST ?? "localhost"), port };
  } catch (error) {
    const isUnknown = (error as NodeJS.ErrnoException).code?.startsWith("ERR_PARSE_ARGS");
    return endCommand(
      isUnknown ? new CommandError(`${(error as Error).message.split(". ")[0]}. ${OPTIONS}`) : error,
    );
  }
}

/** Addresses for players. "0.0.0.0" stands for all of this machine's, and can't be opened on other devices. */
function addressesOf(address: string) {
  if (host !== ALL_INTERFACES) return [address];
  const cards = Object.values(networkInterfaces()).flatMap((card = []) => card);
  const outside = cards.filter(({ family, internal }) => family === "IPv4" && !internal);
  return ["localhost", ...outside.map((card) => card.address)].map((name) => address.replace(host, name));
}

/** A second Ctrl+C doesn't interrupt the saving. */
async function stop(signal: NodeJS.Signals) {
  if (isStopping) return;
  isStopping = true;
  // There is nothing to save yet.
  if (!sandbox) return exitBySignal(signal);
  try {
    await sandbox.close();
    process.exit();
  } catch (error) {
    console.error((error as Error).message);
    process.exit(1);
  }
}
