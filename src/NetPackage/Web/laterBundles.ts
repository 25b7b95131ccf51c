/**
 * Classes of the bundles above, which are there before anything is sent to the backend: `LoadingConfig` from the
 * start, the others from the login on.
 */
export const above = globalThis as unknown as Pick<
  PublishedClasses,
  "LoadingConfig" | "AgentConfiger" | "SDKUtil"
>;
