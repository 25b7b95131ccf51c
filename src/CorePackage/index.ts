export * from "./FMVC/BaseModel";
export * from "./FMVC/Controller";
export * from "./FMVC/Dispatcher";
export * from "./FMVC/handlersOf";
export * from "./Utils/UIDUtil";
