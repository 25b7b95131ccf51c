import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import type { WebAction } from "./backend/web";
import type { Rules } from "./core";

const FOLDER = fileURLToPath(new URL("../features", import.meta.url));

/** The servers' side of a feature: its rules, and what it adds to the web backend. */
interface Feature {
  default: Rules;
  web?: Record<string, WebAction>;
}

/** Every `rules.ts` of the features' folders: all rules by feature, and all that is added to the web backend. */
export async function loadFeatures() {
  const names = readdirSync(FOLDER).filter((name) => existsSync(join(FOLDER, name, "rules.ts")));
  const features: Feature[] = [];
  // One by one and by a relative path, as features import each other: the test runner may run a file twice
  // that it is asked for under two names.
  for (const name of names) features.push(await import(/* @vite-ignore */ `../features/${name}/rules.ts`));
  return {
    rules: Object.fromEntries(names.map((name, i) => [name, features[i].default])),
    web: Object.fromEntries(features.flatMap(({ web = {} }) => Object.entries(web))),
  };
}
