export * from "./published";
