export type { ServerClock } from "./clock";
export type { Faults } from "./faults";
export { FileInUse } from "./lock";
export { builtClient, type Page } from "./network";
export * from "./startSandbox";
