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
  const fileOf = (name: string) => join(FOLDER, name, "rules.ts");
  const names = readdirSync(FOLDER).filter((name) => existsSync(fileOf(name)));
  const features: Feature[] = await Promise.all(names.map((name) => import(/* @vite-ignore */ fileOf(name))));
  return {
    rules: Object.fromEntries(names.map((name, i) => [name, features[i].default])),
    web: Object.fromEntries(features.flatMap(({ web = {} }) => Object.entries(web))),
  };
}
