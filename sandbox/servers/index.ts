export type { ServerClock } from "./clock";
export type { Faults } from "./faults";
export * from "./startSandbox";
