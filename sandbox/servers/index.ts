export { builtClient, type Page } from "./builtClient";
export { Content } from "./content";
export type { Faults } from "./networkFaults";
export type { ServerClock } from "./ServerClock";
export { StartupError } from "./StartupError";
export * from "./startSandbox";
