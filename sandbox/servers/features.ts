import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import type { WebAction } from "./backend/web";
import type { Rules } from "./rules";

const FOLDER = fileURLToPath(new URL("../features", import.meta.url));

/** The servers' side of a feature: its rules, and what it adds to the web backend. */
export interface Feature {
  default: Rules;
  web?: Record<string, WebAction>;
}

/** Every `rules.ts` of the features' folders. */
export function loadFeatures(): Promise<Feature[]> {
  const files = readdirSync(FOLDER).map((name) => join(FOLDER, name, "rules.ts"));
  return Promise.all(files.filter(existsSync).map((file) => import(/* @vite-ignore */ file)));
}
