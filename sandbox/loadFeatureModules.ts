import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";

const FEATURES = fileURLToPath(new URL("./features", import.meta.url));

/** The module at this path of every feature that has one, by the feature's name. */
export async function loadFeatureModules<Module>(path: string) {
  const modules: Record<string, Module> = {};
  for (const name of readdirSync(FEATURES).sort()) {
    if (!existsSync(join(FEATURES, name, path))) continue;
    // By a relative path, as features import each other: asked for a file under two names, the test runner
    // may run it twice.
    modules[name] = await import(/* @vite-ignore */ `./features/${name}/${path}`);
  }
  return modules;
}
