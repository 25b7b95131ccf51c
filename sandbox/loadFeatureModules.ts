import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";

const FEATURES = fileURLToPath(new URL("./features", import.meta.url));

export async function loadFeatureModules<Module>(path: string) {
  const modules: Record<string, Module> = {};
  for (const name of readdirSync(FEATURES).sort()) {
    if (!existsSync(join(FEATURES, name, path))) continue;
    // A relative path, as the features themselves use. With two different paths for one file, the test runner might
    // load it twice.
    modules[name] = await import(/* @vite-ignore */ `./features/${name}/${path}`);
  }
  return modules;
}
