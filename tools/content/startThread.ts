import { createRequire } from "node:module";
import { pathToFileURL } from "node:url";
import { Worker } from "node:worker_threads";

const reader = pathToFileURL(
  createRequire(import.meta.url)
    .resolve("tsx/esm/api")
    .replace(/cjs$/, "mjs"),
);

/** The thread can load TypeScript, even if this process runs the script of `bundleContentBuild`. */
export function startThread(module: string, workerData?: unknown) {
  const code = `import(${JSON.stringify(reader)}).then(({ register }) => {
    register();
    return import(${JSON.stringify(new URL(module, import.meta.url))});
  });`;
  return new Worker(code, { eval: true, workerData });
}
