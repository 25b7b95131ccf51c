import { once } from "node:events";
import { relative, resolve } from "node:path";
import { createServer, type ViteDevServer } from "vite";
import { CONTENT_DIR } from "../sandbox/folders";
import type { Page } from "../sandbox/servers";
import { buildContent } from "./content/build";
import { ensureContent, isBuilt, isUpToDate } from "./content/ensureContent";
import { Mistakes } from "./content/Mistake";

/** Serves the client directly from its sources. Open pages are updated when code or content changes. */
export async function devServerPage(stateFile: string): Promise<Page> {
  // The first build draws everything and may take long. It runs in another process, because this one couldn't be
  // stopped while drawing.
  if (isBuilt(CONTENT_DIR)) await updateContent();
  else await ensureContent().catch((error: Error) => console.error(error.message));
  const page: Page = async (server, doorkeeper) => {
    let watching: Promise<unknown> | undefined;
    const vite = await createServer({
      // The project has no files with environment variables, and the watcher would report "ready" too early for each
      // missing one.
      envDir: false,
      plugins: [
        {
          name: "own-server",
          // Only on this machine may the game open files in an editor.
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
        // Vite serves all other files of the project. The state file contains the secret that signs logins.
        fs: {
          deny: [`${resolve(stateFile)}*`, "state.json*", ".env", ".env.*", "*.{crt,pem}", "**/.git/**"],
        },
      },
    });
    page.close = () => vite.close();
    const renew = watchContent(vite);
    await watching;
    // A source may have been saved while the build was running.
    if (!isUpToDate()) renew();
    return vite.middlewares;
  };
  return page;
}

/** Builds the content and returns the paths of changed files. If a source has an error, the old content stays. */
async function updateContent() {
  try {
    return await buildContent();
  } catch (error) {
    console.error(error instanceof Mistakes ? error.message : error);
    return [];
  }
}

/**
 * Rebuilds the content when one of its sources changes, and reloads pages that show it. The returned function does the
 * same at once.
 */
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
