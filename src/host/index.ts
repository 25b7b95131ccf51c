export * from "./currentHost";
export * from "./detectHost";
export * from "./errorReporting";
export * from "./guarded";
export type * from "./Host";
export type * from "./MiniGameAppApi";
export * from "./sdk";
export * from "./simulateMiniGameApp";
