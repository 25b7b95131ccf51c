/**
 * This code can't import them, because they belong to higher layers. `LoadingConfig` exists from the start, the others
 * from the login on.
 */
export const laterClasses = globalThis as unknown as Pick<
  PublishedClasses,
  "LoadingConfig" | "AgentConfiger" | "SDKUtil"
>;
