/*
 * Gathers the rules of all features, by feature name, and their web actions in one flat table.
 */
import { loadFeatureModules } from "../loadFeatureModules";
import type { WebAction } from "./backend/webAction";
import type { Rules } from "./core";

interface Feature {
  default: Rules;
  web?: Record<string, WebAction>;
}

/**
 * Holds the promise, not its result, so callers that come during loading share one read.
 */
let loading: ReturnType<typeof readFeatures> | undefined;

export const loadFeatures = () => (loading ??= readFeatures());

async function readFeatures() {
  const features = Object.entries(await loadFeatureModules<Feature>("rules.ts"));
  return {
    rules: Object.fromEntries(features.map(([name, feature]) => [name, feature.default])),
    web: Object.fromEntries(features.flatMap(([, { web = {} }]) => Object.entries(web))),
  };
}
