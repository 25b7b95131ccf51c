import { spawn } from "node:child_process";
import { onParentExit } from "./exitWithParent";
import { npmProgram } from "./npmProgram";

/**
 * Their change also restarts the servers, although these don't import them: protocol files, which are read, and the
 * rules of new features.
 */
const WATCHED_FILES = "sandbox/features/*/{protocol.sproto,rules.ts}";

/** Starts the game directly from its sources. */
const [node, tsx] = npmProgram("tsx");
const args = [tsx, "watch", "--include", WATCHED_FILES, "tools/start.ts", "--dev", ...process.argv.slice(2)];
const servers = spawn(node, args, { stdio: "inherit" });
servers.on("exit", (status) => process.exit(status ?? 1));

// The servers get Ctrl+C too. A second signal from here would end them before they have saved.
process.on("SIGINT", () => {});
process.on("SIGTERM", () => servers.kill());
onParentExit(() => servers.kill());
