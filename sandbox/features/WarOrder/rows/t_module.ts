/*
 * Makes a module row for each pass module, with the unlock condition built by `opensAfter`.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAfter } from "../../Shared/opensAfter";
import type { Module } from "../../Shared/tables/t_module";
import { passModules } from "../passes";

export default passModules.map(([module, name, opens]) => ({
  id: ModuleId[module].id,
  name,
  condition: opensAfter(opens),
  openType: 2,
})) satisfies Module[];
