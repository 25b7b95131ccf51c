import { once } from "node:events";
import { relative, resolve } from "node:path";
import { createServer, type ViteDevServer } from "vite";
import { CONTENT_DIR } from "../sandbox/buildFolders";
import { Content, type Page } from "../sandbox/servers";
import { buildContent } from "./content/build";
import { ensureContent, isBuilt, isUpToDate } from "./content/ensureContent";
import { Mistakes } from "./content/Mistake";

/** Serves the client directly from its sources. Open pages are updated when code or content changes. */
export async function devClient(stateFile: string) {
  // The first build of the content draws all pictures and may take long. It runs in another process, because this one
  // couldn't be stopped while drawing.
  if (isBuilt(CONTENT_DIR)) await updateContent();
  else await ensureContent().catch((error: Error) => console.error(error.message));
  const content = new Content(CONTENT_DIR);
  const page: Page = async (server, originCheck) => {
    let watching: Promise<unknown> | undefined;
    const vite = await createServer({
      // The project has no `.env` files, and for each missing one Vite's file watcher would report "ready" too early.
      envDir: false,
      plugins: [
        {
          name: "own-server",
          // Vite's error messages can open a source file in an editor. Only pages on this machine may do that.
          configureServer({ middlewares, watcher }) {
            watching = once(watcher, "ready");
            middlewares.use("/__open-in-editor", (request, response, next) => {
              if (originCheck.senderOf(request).isOnServerMachine) next();
              else response.writeHead(403).end();
            });
          },
        },
      ],
      server: {
        middlewareMode: true,
        hmr: { server },
        watch: { ignored: ["**/build/**"] },
        // Vite serves all other files of the project. The state file contains the key that signs logins.
        fs: {
          deny: [`${resolve(stateFile)}*`, "state.json*", ".env", ".env.*", "*.{crt,pem}", "**/.git/**"],
        },
      },
    });
    page.close = () => vite.close();
    const renew = watchContent(vite, content);
    await watching;
    // A source may have been saved while the content was being built.
    if (!isUpToDate()) renew();
    return vite.middlewares;
  };
  return { page, content };
}

/** If a source has an error, the old content stays. */
async function updateContent() {
  try {
    return await buildContent();
  } catch (error) {
    console.error(error instanceof Mistakes ? error.message : error);
    return [];
  }
}

/** Returns a function that builds the content at once. */
function watchContent(vite: ViteDevServer, content: Content) {
  let isWaiting = false;
  let running = Promise.resolve();
  const renew = () => {
    if (isWaiting) return;
    isWaiting = true;
    running = running.then(async () => {
      isWaiting = false;
      const changed = await updateContent();
      content.reload();
      if (changed.length > 0) vite.ws.send({ type: "full-reload" });
    });
  };
  // Other sources are modules that this process has loaded. When they change, it restarts, and builds the content then.
  vite.watcher.on("all", (_event, file) => {
    if (/^(features|art|styles|patches)/.test(relative("sandbox", file))) renew();
  });
  return renew;
}
