import { DynamicConfigData } from "../../Configs/DynamicConfigData";

/** Reads the named constants of `t_const`. A missing one is 0, an empty text or an empty list. */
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
