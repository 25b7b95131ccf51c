export * from "./currentHost";
export * from "./detectHost";
export type * from "./Host";
export type * from "./MiniGameAppApi";
export * from "./sdk";
export * from "./simulateMiniGameApp";
