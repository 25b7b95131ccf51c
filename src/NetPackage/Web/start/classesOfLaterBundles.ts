/**
 * Classes that requests to the web backend use, but that belong to bundles which are loaded later: `LoadingConfig`
 * exists from the start, the others from the login on.
 */
export const above = globalThis as unknown as Pick<
  PublishedClasses,
  "LoadingConfig" | "AgentConfiger" | "SDKUtil"
>;
