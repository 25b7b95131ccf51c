import { DynamicConfigData, type Table } from "../../Configs/DynamicConfigData";
import type { ModuleOpenConditionType } from "../../Configs/GameDefType/ModuleOpenConditionType";

/** A condition of `t_module`, or of another table that opens things step by step. */
export interface OpenCondition {
  /** -1: never met. */
  type: ModuleOpenConditionType | -1;
  /** The threshold stands in either field; `val` counts unless it is 0. */
  val?: number;
  value?: number;
}

/** When the modules open. */
export class ModuleConfiger {
  /** The whole table, once it was asked for. */
  static dict: Table<"t_module"> = {};

  static getAllConfig() {
    return (ModuleConfiger.dict = DynamicConfigData.t_module ?? {});
  }
}
