import { loadFeatureModules } from "../loadFeatureModules";
import type { WebAction } from "./backend/web";
import type { Rules } from "./core";

/** The servers' side of a feature: its rules, and what it adds to the web backend. */
interface Feature {
  default: Rules;
  web?: Record<string, WebAction>;
}

let loading: ReturnType<typeof readFeatures> | undefined;

/** Every `rules.ts` of the features' folders: all rules by feature, and all that is added to the web backend. */
export const loadFeatures = () => (loading ??= readFeatures());

async function readFeatures() {
  const features = Object.entries(await loadFeatureModules<Feature>("rules.ts"));
  return {
    rules: Object.fromEntries(features.map(([name, feature]) => [name, feature.default])),
    web: Object.fromEntries(features.flatMap(([, { web = {} }]) => Object.entries(web))),
  };
}
