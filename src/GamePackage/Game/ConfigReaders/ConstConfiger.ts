import { DynamicConfigData } from "../../Configs/DynamicConfigData";

/** The named constants of `t_const`; a missing one reads as 0, as an empty text or as an empty list. */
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
