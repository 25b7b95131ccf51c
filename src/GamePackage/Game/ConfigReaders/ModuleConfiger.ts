import { DynamicConfigData, type Table } from "../../Configs/DynamicConfigData";
import type { ModuleOpenConditionType } from "../../Configs/GameDefType/ModuleOpenConditionType";

/** From `t_module` or a similar table. */
export interface OpenCondition {
  /** -1: never met. */
  type: ModuleOpenConditionType | -1;
  /** The threshold. Tables use either field; `val` counts unless it is 0. */
  val?: number;
  value?: number;
}

export class ModuleConfiger {
  static dict: Table<"t_module"> = {};

  static getAllConfig() {
    return (ModuleConfiger.dict = DynamicConfigData.t_module ?? {});
  }
}
