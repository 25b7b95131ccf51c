export * from "../../../src/GamePackage/Configs/GameDefType";
export { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
export { CodeType } from "../../../src/GamePackage/Game/Types/CodeType";
