/**
 * Classes of bundles that are loaded later, but before they are used here: `LoadingConfig` exists from the start, the
 * others from the login on.
 */
export const above = globalThis as unknown as Pick<
  PublishedClasses,
  "LoadingConfig" | "AgentConfiger" | "SDKUtil"
>;
