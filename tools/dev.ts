import { spawn } from "node:child_process";
import { onParentExit } from "./exitWithParent";
import { packageBinary } from "./packageBinary";

/** What the servers read without importing it, and rules that were not there when they started. */
const MORE = "sandbox/features/*/{protocol.sproto,rules.ts}";

/** The game from its sources. The servers start anew whenever their code has changed. */
const [node, tsx] = packageBinary("tsx");
const words = [tsx, "watch", "--include", MORE, "tools/start.ts", "--dev", ...process.argv.slice(2)];
const servers = spawn(node, words, { stdio: "inherit" });
servers.on("exit", (status) => process.exit(status ?? 1));

// Ctrl+C reaches the servers too; told twice, they would be ended before they have saved.
process.on("SIGINT", () => {});
process.on("SIGTERM", () => servers.kill());
onParentExit(() => servers.kill());
