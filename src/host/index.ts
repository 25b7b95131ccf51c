export * from "./current";
export type * from "./Host";
