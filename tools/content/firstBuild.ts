/**
 * The content build of the first start. It bundles all modules into one script, because loading a thousand TypeScript
 * modules takes longer than the build itself.
 */
import { readFile } from "node:fs/promises";
import { dirname, join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { build, type Plugin } from "esbuild";
import { filesBelow, RUN_MODULES, SANDBOX } from "./sources";
import { writeAtomically } from "./writeAtomically";

/** Lies in the project, so that the script finds the installed packages. */
const SCRIPT = resolve("build/content-build.mjs");
const BUILD = join(import.meta.dirname, "build.ts");

const urlOf = (file: string) => JSON.stringify(pathToFileURL(file).href);

/** Lets each module keep its own path, and import bundled modules by a computed path. */
const originalPaths: Plugin = {
  name: "original-paths",
  setup({ onLoad }) {
    onLoad({ filter: /\.ts$/ }, async ({ path }) => ({
      loader: "ts",
      contents: (await readFile(path, "utf8"))
        .replaceAll("import.meta.url", urlOf(path))
        .replaceAll("import.meta.dirname", JSON.stringify(dirname(path)))
        .replaceAll("import(/* @vite-ignore */ ", `importBundled(${urlOf(path)}, `),
    }));
  },
};

async function bundle(): Promise<typeof import("./build")> {
  const modules = filesBelow(SANDBOX)
    .filter((file) => RUN_MODULES.test(file))
    .map((file) => `${urlOf(file)}: () => import(${JSON.stringify(file)})`);
  const contents = `
    const modules = { ${modules.join()} };
    globalThis.importBundled = (from, path) => {
      const { href } = new URL(path, from);
      return modules[href]?.() ?? import(href);
    };
    export const { runBuild } = await import(${JSON.stringify(BUILD)});`;
  const { outputFiles } = await build({
    stdin: { contents, resolveDir: SANDBOX },
    write: false,
    bundle: true,
    packages: "external",
    platform: "node",
    format: "esm",
    keepNames: true,
    plugins: [originalPaths],
    logLevel: "silent",
  });
  writeAtomically(SCRIPT, outputFiles[0].contents);
  return import(pathToFileURL(SCRIPT).href);
}

// If a module has an error, the usual build reports it.
const { runBuild } = await bundle().catch(() => import("./build"));
await runBuild();
