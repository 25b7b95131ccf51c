export * from "./Extends/BlankComponent";
export * from "./Extends/Scheduler";
export * from "./Extends/UpdateComponent";
export * from "./FMVC/BaseModel";
export * from "./FMVC/Controller";
export * from "./FMVC/Dispatcher";
export * from "./FMVC/handlersOf";
export * from "./Utils/UIDUtil";
