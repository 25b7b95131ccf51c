export type { ServerClock } from "./clock";
export type { Faults } from "./faults";
export { builtClient, type Page } from "./network";
export { StartupError } from "./StartupError";
export * from "./startSandbox";
