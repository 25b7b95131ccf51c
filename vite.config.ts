import { existsSync, readFileSync } from "node:fs";
import { readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";
import { strFromU8, unzipSync } from "fflate";
import { defineConfig, type Plugin } from "vite";
import { waitForLock } from "./sandbox/servers/fileLock.ts";

/** Bundles that the client loads by name. What lies below them all starts with the page. */
const BUNDLE = /\/src\/(\w+Package|ThreeLibs|uikit)\//;
const NAMES: Record<string, string> = { uikit: "ThreeLibs2" };
/** What checks a patch comes only when there is one. */
const PATCHES = /tweetnacl|patchArchive/;
/** What the start needs of the web backend's client comes with the start. */
const BOOT = /NetPackage\/Web\/(laterBundles|boot|Loading\w+|SignedHttpClient|deviceId)\.ts/;

/** Parts of PixiJS that the stage never starts. They lie in a chunk that nobody loads. */
const UNUSED =
  /pixi\.js\/lib\/(accessibility\/|dom\/|events\/|filters\/(init|\w*FilterSystem)|rendering\/renderers\/canvas\/|environment-\w+\/\w+All)/;

/** Modules with which PixiJS starts what it offers, and the lines of them that start what the game never uses. */
const STARTERS = /pixi\.js\/lib\/(rendering|spritesheet|scene\/graphics)\/init/;
const UNUSED_STARTS = ["spritesheetAsset", "CanvasGraphics", "VideoSource"];

/**
 * As a script's first line, this has Chromium compile all its functions on another thread while it arrives. Otherwise
 * each is compiled when it is first called, which is a quarter of what a session's first windows cost.
 */
export const COMPILE_AHEAD = "//# allFunctionsCalledOnLoad";

/** As the client asks for it. The list of files in WebP names it by its other ending. */
const LOADING_PICTURE = "loading/loading_bg.webp";

/** Its width on the page: that of the game, which a wide window shows in its middle, or what the height needs. */
const PICTURE_WIDTH = "max(min(100vw, 100vh * 720 / 1280), 100vh * 720 / 1600)";

/** Release builds log in through the host's SDK and ask the publisher's servers. */
const { FLAVOUR = "sandbox" } = process.env;
if (!["sandbox", "release"].includes(FLAVOUR)) throw new Error(`there is no flavour ${FLAVOUR}`);
const isRelease = FLAVOUR === "release";

/** The public half of the key with which the sandbox signs patch scripts. Everybody can make the private one. */
const SANDBOX_KEY = "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7";

export default defineConfig({
  mode: isRelease ? "release" : undefined,
  base: "./",
  // The content has a server of its own.
  publicDir: false,
  plugins: [oneAtATime(), ownSettings(), lighterPixi(), firstPage(), packedCode()],
  build: {
    outDir: process.env.CLIENT_DIR ?? (isRelease ? "build/release" : "build/client"),
    emptyOutDir: true,
    // How much players download has its limits in `npm run bench -- start`.
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      // On a busy machine it would tell every player at the first start which step took long.
      checks: { bundlerTimings: false },
      output: {
        // Views, models and event handlers are found by their names.
        keepNames: true,
        postBanner: COMPILE_AHEAD,
        chunkFileNames: "assets/[name].[hash].js",
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [
            {
              debugName: "bundles",
              name(module) {
                if (UNUSED.test(module)) return "unused";
                if (PATCHES.test(module)) return "patches";
                if (BOOT.test(module)) return "LoadingPackage";
                const [, folder] = BUNDLE.exec(module) ?? [];
                return folder ? (NAMES[folder] ?? folder) : "engine";
              },
            },
          ],
        },
      },
    },
  },
});

/**
 * No player may get a client that runs whatever anybody has signed, or one that looks for its servers where nobody is.
 * `npm test` makes one for itself.
 */
function ownSettings(): Plugin {
  return {
    name: "own-settings",
    apply: () => isRelease && !process.env.FOR_TESTS,
    transform: {
      filter: { id: /\/src\/settings\.ts$/ },
      handler(code) {
        if (code.includes(SANDBOX_KEY))
          this.error(
            "A release can't trust the sandbox's own key, with which anybody can sign patch scripts: `npm run patch-key -- FILE` makes yours, and says what to write to `patchKey` in src/settings.ts",
          );
        const [, nowhere] = /\bdomain: "(.+\.example)"/.exec(code) ?? [];
        if (nowhere)
          this.error(
            `A release finds no servers at ${nowhere}, which is only an example: set \`domain\` in src/settings.ts to yours`,
          );
      },
    },
  };
}

/** Vite refuses a second build beside the first. Whoever starts two games, or a game beside the tests, only waits longer. */
function oneAtATime(): Plugin {
  return {
    name: "one-at-a-time",
    apply: "build",
    // It ends with the process, after Vite's own mark.
    config: () => waitForLock(`build/code-${FLAVOUR}`).then(() => undefined),
  };
}

/** Sheets of pictures of its own, videos, and drawing without a graphics card. */
function lighterPixi(): Plugin {
  const left = new Set(UNUSED_STARTS);
  const leaveOut = (code: string, name: string) =>
    code.replace(new RegExp(`^.*${name}.*$`, "gm"), () => {
      left.delete(name);
      return "";
    });
  return {
    name: "lighter-pixi",
    apply: "build",
    transform: { filter: { id: STARTERS }, handler: (code) => UNUSED_STARTS.reduce(leaveOut, code) },
    buildEnd(error) {
      if (!error && left.size > 0)
        this.error(`PixiJS has changed: it can't be built without ${[...left].join(" and ")} as before`);
    },
  };
}

/**
 * Gives the client a copy of the picture that it shows before it knows a content server. It stands in the page's own
 * style too, so that players see it while the first code is still on its way.
 */
function firstPage(content = process.env.CONTENT_DIR ?? "build/content"): Plugin {
  return {
    name: "first-page",
    configureServer({ middlewares }) {
      middlewares.use(`/${LOADING_PICTURE}`, (_request, response) =>
        response.setHeader("content-type", "image/webp").end(contentFile(content, LOADING_PICTURE)),
      );
    },
    generateBundle() {
      const source = contentFile(content, LOADING_PICTURE);
      this.emitFile({ type: "asset", fileName: LOADING_PICTURE, source });
    },
    transformIndexHtml: (_page, { bundle = {} }) => [
      {
        tag: "style",
        injectTo: "head",
        children: `body { background: #15212b url("./${LOADING_PICTURE}") center / ${PICTURE_WIDTH} auto no-repeat; }`,
      },
      // Before any code.
      {
        tag: "link",
        attrs: { rel: "preload", as: "image", fetchpriority: "high", href: `./${LOADING_PICTURE}` },
      },
      // No browser knows this relation. The client turns it into a preload when the line is free: see `preloadGameCode`.
      ...Object.keys(bundle)
        .filter((file) => file.includes("GamePackage"))
        .map((file) => ({
          tag: "link",
          attrs: { id: "game-code", rel: "later", crossorigin: true, href: `./${file}` },
        })),
      // All code up to the login comes at once, not one bundle after the other has asked for it.
      ...Object.keys(bundle)
        .filter(
          (file) => /Package|ThreeLibs/.test(file) && !/GamePackage|SdkPackage|ClickRecorder/.test(file),
        )
        .map((file) => ({
          tag: "link",
          attrs: { rel: "modulepreload", crossorigin: true, href: `./${file}` },
        })),
    ],
  };
}

/**
 * Leaves each script's packed form beside it, a tenth smaller than what a server packs while a player waits. `npm start`
 * is content with less, which takes a twentieth of the time.
 */
function packedCode(effort = process.env.QUICK ? 5 : constants.BROTLI_MAX_QUALITY): Plugin {
  return {
    name: "packed-code",
    apply: "build",
    async writeBundle({ dir = "" }, bundle) {
      const scripts = Object.keys(bundle).filter((file) => file.endsWith(".js"));
      const params = { [constants.BROTLI_PARAM_QUALITY]: effort };
      const pack = async (path: string) =>
        writeFile(`${path}.br`, await promisify(brotliCompress)(await readFile(path), { params }));
      await Promise.all(scripts.map((file) => pack(join(dir, file))));
    },
  };
}

function contentFile(content: string, path: string) {
  const file = join(content, "lists/server_res_list.bin");
  const list = existsSync(file) ? strFromU8(unzipSync(readFileSync(file))["server_res_list.txt"]!) : "";
  const line = list.split("\n").find((one) => one.startsWith(`${path.replace(".webp", ".jpg")},`));
  if (!line) throw new Error(`the content has no ${path}; build it first: npm run content`);
  return readFileSync(join(content, "GameAssets", line.split(",")[1]!));
}
