export { builtClient, type Page } from "./builtClient";
export type { ServerClock } from "./clock";
export { Content } from "./content";
export type { Faults } from "./networkFaults";
export { StartupError } from "./StartupError";
export * from "./startSandbox";
