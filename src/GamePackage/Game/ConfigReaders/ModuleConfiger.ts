import { DynamicConfigData, type Table } from "../../Configs/DynamicConfigData";
import type { ModuleOpenConditionType } from "../../Configs/GameDefType/ModuleOpenConditionType";

/** An unlock condition from `t_module` or a similar table. */
export interface OpenCondition {
  /** Kind of unlock condition; -1: never met. */
  type: ModuleOpenConditionType | -1;
  /** Threshold of the unlock condition. Tables use either field; `val` counts unless it is 0. */
  val?: number;
  value?: number;
}

/** Reads the unlock conditions of the modules. */
export class ModuleConfiger {
  /** All rows of `t_module`, once `getAllConfig` was called. */
  static dict: Table<"t_module"> = {};

  static getAllConfig() {
    return (ModuleConfiger.dict = DynamicConfigData.t_module ?? {});
  }
}
