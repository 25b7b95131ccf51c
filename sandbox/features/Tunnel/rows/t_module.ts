import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { Module } from "../../Shared/tables/t_module";

/** In the mine, in metres. Players who visit the mine daily reach it on the third day. */
const DEPTH = 500;

export default [
  {
    id: ModuleId.Tunnel.id,
    name: "兽穴",
    openType: 1,
    condition: [{ type: Condition.MineLevel, val: DEPTH }],
  },
] satisfies Module[];
