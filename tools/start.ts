import { existsSync } from "node:fs";
import { relative, resolve } from "node:path";
import { createServer, type ViteDevServer } from "vite";
import { CLIENT_DIR, CONTENT_DIR } from "../sandbox/folders";
import { CannotStart, type Page, startSandbox } from "../sandbox/servers";
import { upToDateClient } from "./client";
import { buildContent } from "./content/build";
import { Mistakes } from "./content/Mistake";

const { PORT = "4080", HOST = "localhost", NAMES = "", STATE_FILE = "build/state.json" } = process.env;

/** With "--dev" the client is served from its sources, and changes show themselves. */
const isDevelopment = process.argv.includes("--dev");

if (!existsSync(CONTENT_DIR)) console.log("Drawing the game. The first time takes up to a minute …");
await updateContent();
const sandbox = await startSandbox({
  port: Number(PORT),
  host: HOST,
  names: NAMES.split(/[\s,]+/).filter(Boolean),
  state: STATE_FILE,
  commands: true,
  page: isDevelopment ? fromSources : await upToDateClient(CLIENT_DIR),
}).catch((error) => {
  console.error(error instanceof CannotStart ? error.message : error);
  process.exit(1);
});

for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.once(signal, stop);
console.log(`\n  Play at ${sandbox.address}\n`);

async function stop() {
  try {
    await sandbox.close();
    process.exit();
  } catch (error) {
    console.error((error as Error).message);
    process.exit(1);
  }
}

/** Gives the paths of what has changed. After a mistake in a source the old content stays. */
async function updateContent() {
  try {
    return await buildContent();
  } catch (error) {
    console.error(error instanceof Mistakes ? error.message : error);
    return [];
  }
}

async function fromSources(server: Parameters<Page>[0]) {
  const vite = await createServer({
    server: {
      middlewareMode: true,
      hmr: { server },
      watch: { ignored: ["**/build/**"] },
      // All else in the project is served; the state holds the secret that signs logins.
      fs: { deny: [`${resolve(STATE_FILE)}*`, "state.json*", ".env", ".env.*", "*.{crt,pem}", "**/.git/**"] },
    },
  });
  watchContent(vite);
  return vite.middlewares;
}

/** Builds the content again when a source of it changes, and reloads the pages that show it. */
function watchContent(vite: ViteDevServer) {
  let isWaiting = false;
  let running = Promise.resolve();
  vite.watcher.on("all", (_event, file) => {
    if (isWaiting || !/^(features|art|styles|patches)/.test(relative("sandbox", file))) return;
    isWaiting = true;
    running = running.then(async () => {
      isWaiting = false;
      if ((await updateContent()).length > 0) vite.ws.send({ type: "full-reload" });
    });
  });
}
