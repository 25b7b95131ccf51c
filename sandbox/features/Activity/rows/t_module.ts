import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { opensAt } from "../../../balance";
import type { Module } from "../../Shared/tables/t_module";

const NEVER = -1;

/**
 * A main event, with a button on the home screen. Events that never run in the sandbox (`isHeld` false) stay locked.
 */
const event = (id: number, name: string, isHeld = true): Module => ({
  id,
  name,
  condition: isHeld
    ? [{ type: ModuleOpenConditionType.Chapter, val: opensAt.festivals }]
    : [{ type: NEVER, val: 0 }],
  openType: 1,
  location: 2,
  iconSort: 0,
  shrinkAndExtend: 1,
  effect: 0,
});

export default [
  event(75, "寻宝"),
  event(110, "寻宝"),
  event(129, "许愿"),
  event(130, "许愿"),
  ...[111, 112, 113, 114, 115, 116, 117, 118].map((id) => event(id, "寻宝", false)),
  event(127, "河灯"),
  event(128, "赏枫"),
  event(156, "踏雪"),
];
