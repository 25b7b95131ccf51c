export type { ServerClock } from "./clock";
export { builtClient, type Page } from "./httpServer";
export type { Faults } from "./networkFaults";
export { StartupError } from "./StartupError";
export * from "./startSandbox";
