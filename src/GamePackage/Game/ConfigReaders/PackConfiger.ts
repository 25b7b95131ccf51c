import type { BagType } from "../../Configs/GameDefType/BagType";

export interface PackInfo {
  type: BagType;
  /** Slots; 0 if the client sets no limit. */
  capacity: number;
  maxCapacity: number;
}

/** Limits that the client itself sets for bags. There are none yet. */
export class PackConfiger {
  static getDict: Partial<Record<BagType, PackInfo>> = {};

  /** @published */
  static getPackInfoByType(type: BagType): PackInfo {
    return PackConfiger.getDict[type] ?? { type, capacity: 0, maxCapacity: 0 };
  }
}
