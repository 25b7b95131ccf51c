/*
 * Reads named constants from `t_const`, with 0, "" or a new empty array if the table, row or field
 * is missing.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";

export class ConstConfiger {
  static getValueByKey(name: string): number {
    return DynamicConfigData.t_const?.[name]?.value ?? 0;
  }

  static getValueStrByKey(name: string): string {
    return DynamicConfigData.t_const?.[name]?.valueStr ?? "";
  }

  static getValueArrayByKey(name: string): any[] {
    return DynamicConfigData.t_const?.[name]?.valueArray ?? [];
  }
}
