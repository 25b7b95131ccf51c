/*
 * Supplies the event's single module row, whose opening condition is derived from
 * `opensAt.festivals` in the balance settings instead of being written here.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAt } from "../../../balance";
import { opensAfter } from "../../Shared/opensAfter";
import type { Module } from "../../Shared/tables/t_module";

export default [
  {
    id: ModuleId.NewAccRecharge.id,
    name: "累充返礼",
    condition: opensAfter(opensAt.festivals),
    openType: 2,
    location: 2,
    iconSort: 9,
    shrinkAndExtend: 1,
    effect: 0,
  },
] satisfies Module[];
