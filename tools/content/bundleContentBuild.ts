import { readFile } from "node:fs/promises";
import { dirname, join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { build, type Plugin, stop } from "esbuild";
import { filesBelow, RUN_MODULES, SANDBOX } from "./sources";
import { writeAtomically } from "./writeAtomically";

/** In the project, so that the script finds the installed packages. */
const SCRIPT = resolve("build/content-build.mjs");
const BUILD = join(import.meta.dirname, "build.ts");
/** Modules that may use their own path, or import a module by a computed path. */
const TOOLS = /[\\/](tools[\\/].*|sandbox[\\/]\w+)\.ts$/;

const urlOf = (file: string) => JSON.stringify(pathToFileURL(file).href);

/** Lets the modules of `TOOLS` do both in the bundle, too. */
const originalPaths: Plugin = {
  name: "original-paths",
  setup({ onLoad }) {
    onLoad({ filter: TOOLS }, async ({ path }) => ({
      loader: "ts",
      contents: (await readFile(path, "utf8"))
        .replaceAll("import.meta.url", urlOf(path))
        .replaceAll("import.meta.dirname", JSON.stringify(dirname(path)))
        .replaceAll("import(/* @vite-ignore */ ", `importBundled(${urlOf(path)}, `),
    }));
  },
};

/** `npm start` runs the returned script, because loading hundreds of TypeScript modules takes long. */
export async function bundleContentBuild() {
  const modules = filesBelow(SANDBOX)
    .filter((file) => RUN_MODULES.test(file))
    .map((file) => `${urlOf(file)}: () => import(${JSON.stringify(file)})`);
  const contents = `
    const modules = { ${modules.join()} };
    globalThis.importBundled = async (from, path) => modules[new URL(path, from).href]();
    const { runBuild } = await import(${JSON.stringify(BUILD)});
    await runBuild();`;
  const { outputFiles } = await build({
    stdin: { contents, resolveDir: SANDBOX },
    write: false,
    bundle: true,
    packages: "external",
    // Only the process that starts the build uses this module.
    external: ["./bundleContentBuild"],
    platform: "node",
    format: "esm",
    keepNames: true,
    plugins: [originalPaths],
    logLevel: "silent",
  }).finally(stop);
  const [{ text }] = outputFiles;
  if (text.includes("import.meta.")) throw new Error("a module outside of the tools uses its own path");
  writeAtomically(SCRIPT, text);
  return SCRIPT;
}
