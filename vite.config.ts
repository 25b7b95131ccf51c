import { hash } from "node:crypto";
import { existsSync, readFileSync } from "node:fs";
import { readFile, rename, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { setTimeout } from "node:timers/promises";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";
import { strFromU8, unzipSync } from "fflate";
import { defineConfig, minifySync, type Plugin } from "vite";
import { waitForLock } from "./sandbox/servers/fileLock.ts";

/** Modules of the bundles, which the client loads by name. Others are loaded with the page, except those below. */
const BUNDLE = /\/src\/(\w+Package|ThreeLibs|uikit)\//;
const NAMES: Record<string, string> = { uikit: "ThreeLibs2" };
/** Loaded only if there is a patch. */
const PATCHES = /tweetnacl|patchArchive/;
/** Bundled with LoadingPackage, because the start needs it before the rest of NetPackage is loaded. */
const WEB_START = /\/NetPackage\/Web\/start\//;

/** Parts of PixiJS that the game never uses. They go into a chunk that is never loaded. */
const UNUSED =
  /pixi\.js\/lib\/(accessibility\/|dom\/|events\/|filters\/(init|\w*FilterSystem)|rendering\/renderers\/canvas\/|environment-\w+\/\w+All)/;

/** PixiJS modules that register or call its features, and the features that are removed from them. */
const PIXI_INIT_MODULES =
  /pixi\.js\/lib\/((rendering|spritesheet|scene\/graphics)\/init|scene\/graphics\/shared\/(GraphicsContext|path\/GraphicsPath)\.)/;
const UNUSED_PIXI_FEATURES = [
  "spritesheetAsset",
  "CanvasGraphics",
  "VideoSource",
  "SVGParser",
  "parseSVGPath",
];

/**
 * First line of each script. It makes Chromium compile all functions on another thread while the script is downloading.
 * Otherwise each function is compiled at its first call, which delays the first windows.
 */
export const COMPILE_AHEAD = "//# allFunctionsCalledOnLoad";

/** Written by the content build when the loading picture is already there. */
const CONTENT_LIST = "lists/server_res_list.bin";

const PAGE_FILE = "index.html";

const LICENCES = "licenses.md";

/** Path under which the client requests the picture. In the content's file list it ends in ".jpg". */
const LOADING_PICTURE = "loading/loading_bg.webp";

/**
 * At least the width of the game, which is centred in a wide window, and large enough for the picture to fill the
 * page's height.
 */
const PICTURE_WIDTH = "max(min(100vw, 100vh * 720 / 1280), 100vh * 720 / 1600)";

/** With `FLAVOUR=release`, the client logs in through the host's SDK and uses the publisher's servers. */
const { FLAVOUR = "sandbox" } = process.env;
if (!["sandbox", "release"].includes(FLAVOUR)) throw new Error(`there is no flavour ${FLAVOUR}`);
const isRelease = FLAVOUR === "release";

/** For patch scripts signed by the sandbox. The private key is not secret. */
const SANDBOX_KEY = "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7";

export default defineConfig({
  mode: isRelease ? "release" : undefined,
  base: "./",
  // The content server delivers all content files.
  publicDir: false,
  plugins: [
    oneAtATime(),
    ownSettings(),
    lighterPixi(),
    firstPage(),
    scriptFirst(),
    artLicences(),
    checkedCode(),
    packedCode(),
  ],
  build: {
    // For the browsers that the README names. `polyfills.ts` adds the methods that they lack.
    target: "es2021",
    outDir: process.env.CLIENT_DIR ?? (isRelease ? "build/release" : "build/client"),
    emptyOutDir: true,
    // `npm run bench -- start` checks download sizes instead.
    chunkSizeWarningLimit: 2000,
    license: { fileName: LICENCES },
    rolldownOptions: {
      // Slow build steps would cause a warning at the first start on a busy machine.
      checks: { bundlerTimings: false },
      output: {
        // Views, models and event handlers are looked up by name.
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
                if (WEB_START.test(module)) return "LoadingPackage";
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

/** Refuses a release build with the sandbox's patch key or the example domain. */
function ownSettings(): Plugin {
  return {
    name: "own-settings",
    apply: () => isRelease && !process.env.FOR_TESTS,
    transform: {
      filter: { id: /\/src\/settings\.ts$/ },
      handler(code) {
        if (code.includes(SANDBOX_KEY))
          this.error(
            "src/settings.ts still contains the sandbox's patch key, with which anybody can sign patch scripts. Run `npm run patch-key -- FILE` to create your own key, and copy the printed `patchKey` to src/settings.ts",
          );
        const [, nowhere] = /\bdomain: "(.+\.example)"/.exec(code) ?? [];
        if (nowhere)
          this.error(
            `\`domain\` in src/settings.ts is still the example ${nowhere}. Set it to your own domain`,
          );
      },
    },
  };
}

/**
 * Each build empties the output folder first. Two games, or a game and the tests, may start one at the same time. Vite's
 * own lock is bypassed: it makes the second build fail, in some containers even long after the first was killed.
 */
function oneAtATime(): Plugin {
  return {
    name: "one-at-a-time",
    apply: "build",
    // The lock is released when this process ends.
    config: () => waitForLock(`build/code-${FLAVOUR}`).then(() => undefined),
  };
}

function lighterPixi(): Plugin {
  const left = new Set(UNUSED_PIXI_FEATURES);
  const removeFeature = (code: string, name: string) =>
    code.replace(new RegExp(`^.*${name}.*$`, "gm"), () => {
      left.delete(name);
      return "";
    });
  return {
    name: "lighter-pixi",
    apply: "build",
    transform: {
      filter: { id: PIXI_INIT_MODULES },
      handler: (code) => UNUSED_PIXI_FEATURES.reduce(removeFeature, code),
    },
    buildEnd(error) {
      if (!error && left.size > 0)
        this.error(`PixiJS has changed: it can't be built without ${[...left].join(" and ")} as before`);
    },
  };
}

/**
 * Copies the loading picture into the client, which shows it before it knows the content server. The page's own style
 * includes it too, so that players see it while the first code is downloading.
 */
function firstPage(content = process.env.CONTENT_DIR ?? "build/content"): Plugin {
  return {
    name: "first-page",
    configureServer({ middlewares }) {
      middlewares.use(`/${LOADING_PICTURE}`, (_request, response) =>
        response.setHeader("content-type", "image/webp").end(contentFile(content, LOADING_PICTURE)),
      );
    },
    async generateBundle() {
      // At the first `npm start` the content is built at the same time as the client.
      while (process.env.QUICK && !existsSync(join(content, CONTENT_LIST))) await setTimeout(50);
      const source = contentFile(content, LOADING_PICTURE);
      this.emitFile({ type: "asset", fileName: LOADING_PICTURE, source });
    },
    transformIndexHtml: (_page, { bundle = {} }) => [
      // Browsers look for it only in the first 1024 bytes.
      { tag: "meta", attrs: { charset: "utf-8" } },
      {
        tag: "style",
        injectTo: "head",
        children: `body { background: #15212b url("./${LOADING_PICTURE}") center / ${PICTURE_WIDTH} auto no-repeat; }`,
      },
      // Requested before any code.
      {
        tag: "link",
        attrs: { rel: "preload", as: "image", fetchpriority: "high", href: `./${LOADING_PICTURE}` },
      },
      // Browsers ignore `rel="later"`, until `preloadCode` turns it into a preload.
      ...Object.entries({ "game-code": "GamePackage", patches: "patches" }).flatMap(([id, chunk]) =>
        Object.keys(bundle)
          .filter((file) => file.includes(chunk))
          .map((file) => ({
            tag: "link",
            attrs: { id, rel: "later", crossorigin: true, href: `./${file}` },
          })),
      ),
      // All code up to the login at once, instead of one bundle after another.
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
 * Puts the page's own script before everything else, because it reloads a page that was cut off: even the first network
 * packet contains all of it.
 */
function scriptFirst(): Plugin {
  return {
    name: "script-first",
    apply: "build",
    transformIndexHtml: {
      order: "post",
      handler(page) {
        const [script, code] = /<script>(.+?)<\/script>/s.exec(page)!;
        const small = `<script>${minifySync("page.js", code).code}</script>`;
        return page.replace(script, "").replace(/<meta charset.+?>/, (charset) => `${charset}\n    ${small}`);
      },
    },
  };
}

/** Adds the terms of the font and the icons to those of the libraries. */
function artLicences(): Plugin {
  const textOf = (file: string) => readFileSync(join("node_modules", file), "utf8");
  return {
    name: "art-licences",
    apply: "build",
    generateBundle: {
      order: "post",
      handler(_options, bundle) {
        const list = bundle[LICENCES];
        if (list?.type !== "asset") this.error("the libraries' licences are missing");
        const { name, author, license } = JSON.parse(textOf("@iconify-json/game-icons/info.json"));
        const font = textOf("@expo-google-fonts/noto-sans-sc/LICENSE_FONT");
        list.source = `${list.source}
## ${name} (${license.title})

By ${author.name}, ${author.url}. Recoloured. Authors and licence: ${license.url}

## Noto Sans SC (OFL-1.1)

${font}`;
      },
    },
  };
}

/**
 * Lists the scripts' hashes in the page, so that browsers refuse a damaged script. Otherwise some accept a download that
 * was cut off, and keep it for a year.
 */
function checkedCode(): Plugin {
  return {
    name: "checked-code",
    apply: "build",
    generateBundle: {
      order: "post",
      handler(_options, bundle) {
        const page = bundle[PAGE_FILE];
        if (page?.type !== "asset") return;
        const integrity: Record<string, string> = {};
        for (const file of Object.values(bundle))
          if (file.type === "chunk")
            integrity[`./${file.fileName}`] = `sha256-${hash("sha256", file.code, "base64")}`;
        const importMap = `<script type="importmap">${JSON.stringify({ integrity })}</script>`;
        page.source = String(page.source)
          .replace(/(?:src|href)="([^"]+\.js)"/g, (link, file) => `${link} integrity="${integrity[file]}"`)
          // For imports. Browsers ignore it after the first module.
          .replace('<link rel="modulepreload"', `${importMap}\n    $&`);
      },
    },
  };
}

/**
 * Saves a compressed copy beside each script, a tenth smaller than a server would produce on the fly. Only `npm start`
 * compresses less, because it has to be fast.
 */
export function packedCode(effort = process.env.QUICK ? 5 : constants.BROTLI_MAX_QUALITY): Plugin {
  let page: string | Uint8Array = "";
  return {
    name: "packed-code",
    apply: "build",
    generateBundle: {
      order: "post",
      handler(_options, bundle) {
        const file = bundle[PAGE_FILE];
        if (file?.type === "asset") page = file.source;
        delete bundle[PAGE_FILE];
      },
    },
    async writeBundle({ dir = "" }, bundle) {
      const scripts = Object.keys(bundle).filter((file) => file.endsWith(".js"));
      const params = { [constants.BROTLI_PARAM_QUALITY]: effort };
      const pack = async (path: string) =>
        writeFile(`${path}.br`, await promisify(brotliCompress)(await readFile(path), { params }));
      await Promise.all(scripts.map((file) => pack(join(dir, file))));
      // Last and only if complete, because `npm start` takes a folder with a page for a finished build.
      const file = join(dir, PAGE_FILE);
      await writeFile(`${file}.new`, page);
      await rename(`${file}.new`, file);
    },
  };
}

function contentFile(content: string, path: string) {
  const file = join(content, CONTENT_LIST);
  const list = existsSync(file) ? strFromU8(unzipSync(readFileSync(file))["server_res_list.txt"]!) : "";
  const line = list.split("\n").find((one) => one.startsWith(`${path.replace(".webp", ".jpg")},`));
  if (!line) throw new Error(`the content has no ${path}; build it first: npm run content`);
  return readFileSync(join(content, "GameAssets", line.split(",")[1]!));
}
