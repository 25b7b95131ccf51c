import { spawn } from "node:child_process";
import { onParentExit } from "./exitWithParent";
import { packageBinary } from "./packageBinary";

/** Files that the servers read without importing them, and new features' rules. A change restarts the servers too. */
const MORE = "sandbox/features/*/{protocol.sproto,rules.ts}";

/** Starts the game directly from its sources. The servers restart whenever their code changes. */
const [node, tsx] = packageBinary("tsx");
const words = [tsx, "watch", "--include", MORE, "tools/start.ts", "--dev", ...process.argv.slice(2)];
const servers = spawn(node, words, { stdio: "inherit" });
servers.on("exit", (status) => process.exit(status ?? 1));

// Ignored here: Ctrl+C reaches the servers too. A second signal would end them before they have saved.
process.on("SIGINT", () => {});
process.on("SIGTERM", () => servers.kill());
onParentExit(() => servers.kill());
