import { existsSync, readdirSync, readFileSync } from "node:fs";
import { basename, dirname, join, relative } from "node:path";
import { fileURLToPath, pathToFileURL } from "node:url";
import { Mistake, type MistakeCollector } from "./Mistake";

export const SANDBOX = fileURLToPath(new URL("../../sandbox", import.meta.url));
export const GENERATED = fileURLToPath(new URL("../../src/generated", import.meta.url));

/** Sorted, so that equal sources give equal content. */
export function filesBelow(folder: string) {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .sort();
}

const IMPORTS = /^(?:import|export) (?!type )(?:[^;]*? from )?"(\.[^"]+)"/gm;

/** Also indirect imports, but only relative paths and no types. */
export function withImports(first: string[]) {
  const files = new Set(first);
  for (const file of files) if (file.endsWith(".ts")) for (const other of importsOf(file)) files.add(other);
  return [...files];
}

function importsOf(file: string) {
  return [...readFileSync(file, "utf8").matchAll(IMPORTS)]
    .map(([, path]) => join(dirname(file), path))
    .flatMap((module) => [`${module}.ts`, join(module, "index.ts")])
    .filter(existsSync);
}

export interface SourceFile {
  feature: string;
  file: string;
  /** Within the feature's folder, always with "/". */
  path: string;
  /** Without the extension. */
  name: string;
  read(): string;
}

export function findSources(sandbox: string): SourceFile[] {
  const features = join(sandbox, "features");
  return filesBelow(features).map((file) => {
    const [feature, ...path] = relative(features, file).split(/[\\/]/);
    return {
      feature,
      file,
      path: path.join("/"),
      name: basename(file).replace(/\.\w+$/, ""),
      read: () => readFileSync(file, "utf8"),
    };
  });
}

/**
 * The features' modules that the content build runs itself. Other modules of features count as sources only if one of
 * these or the build imports them.
 */
export const RUN_MODULES = /[\\/](tables[\\/].*|rows[\\/].*|pictures|skeletons)(?<!\.test)\.ts$/;

export async function loadModule(file: string, mistakes: MistakeCollector): Promise<Record<string, unknown>> {
  try {
    return await import(/* @vite-ignore */ pathToFileURL(file).href);
  } catch (error) {
    mistakes.add(new Mistake(file, undefined, String(error)));
    return {};
  }
}
