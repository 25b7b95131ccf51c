export * from "./currentHost";
export * from "./detectHost";
export type * from "./Host";
export type * from "./HostApp";
export * from "./sdk";
export * from "./simulateHostApp";
