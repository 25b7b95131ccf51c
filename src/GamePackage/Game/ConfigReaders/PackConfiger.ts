import type { BagType } from "../../Configs/GameDefType/BagType";

export interface PackInfo {
  type: BagType;
  /** Number of slots in the player's bag of this type; 0: the server decides. */
  capacity: number;
  maxCapacity: number;
}

/** Client-side settings of the bags. There are none yet: the server sends the capacity. */
export class PackConfiger {
  static getDict: Partial<Record<BagType, PackInfo>> = {};

  /** @published */
  static getPackInfoByType(type: BagType): PackInfo {
    return PackConfiger.getDict[type] ?? { type, capacity: 0, maxCapacity: 0 };
  }
}
