import { once } from "node:events";
import { relative, resolve } from "node:path";
import { createServer, type ViteDevServer } from "vite";
import { CONTENT_DIR } from "../sandbox/folders";
import type { Page } from "../sandbox/servers";
import { buildContent } from "./content/build";
import { ensureContent, isBuilt, isUpToDate } from "./content/ensureContent";
import { Mistakes } from "./content/Mistake";

/** The client from its sources. A change of code or content shows itself in the pages that are open. */
export async function devServerPage(stateFile: string): Promise<Page> {
  // All is drawn the first time, in which this process couldn't be ended: another one can, in the middle of a picture.
  if (isBuilt(CONTENT_DIR)) await updateContent();
  else await ensureContent().catch((error: Error) => console.error(error.message));
  const page: Page = async (server, doorkeeper) => {
    let watching: Promise<unknown> | undefined;
    const vite = await createServer({
      // There are none, and for each that is missing the watcher would be "ready" too soon.
      envDir: false,
      plugins: [
        {
          name: "own-server",
          // Who opens the game from another device shall start no editor here.
          configureServer({ middlewares, watcher }) {
            watching = once(watcher, "ready");
            middlewares.use("/__open-in-editor", (request, response, next) => {
              if (doorkeeper.senderOf(request).isOnServerMachine) next();
              else response.writeHead(403).end();
            });
          },
        },
      ],
      server: {
        middlewareMode: true,
        hmr: { server },
        watch: { ignored: ["**/build/**"] },
        // All else in the project is served; the state holds the secret that signs logins.
        fs: {
          deny: [`${resolve(stateFile)}*`, "state.json*", ".env", ".env.*", "*.{crt,pem}", "**/.git/**"],
        },
      },
    });
    page.close = () => vite.close();
    const renew = watchContent(vite);
    await watching;
    // What was saved since the build has begun.
    if (!isUpToDate()) renew();
    return vite.middlewares;
  };
  return page;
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

/** Builds the content again when a source of it changes, and reloads the pages that show it. The answer does so too. */
function watchContent(vite: ViteDevServer) {
  let isWaiting = false;
  let running = Promise.resolve();
  const renew = () => {
    if (isWaiting) return;
    isWaiting = true;
    running = running.then(async () => {
      isWaiting = false;
      if ((await updateContent()).length > 0) vite.ws.send({ type: "full-reload" });
    });
  };
  vite.watcher.on("all", (_event, file) => {
    if (/^(features|art|styles|patches)/.test(relative("sandbox", file))) renew();
  });
  return renew;
}
