import type { BagType } from "../../Configs/GameDefType/BagType";

export interface PackInfo {
  type: BagType;
  /** Slots; 0: the server decides. */
  capacity: number;
  maxCapacity: number;
}

/** Settings on the client's side. There are none yet: the server sends the capacity. */
export class PackConfiger {
  static getDict: Partial<Record<BagType, PackInfo>> = {};

  /** @published */
  static getPackInfoByType(type: BagType): PackInfo {
    return PackConfiger.getDict[type] ?? { type, capacity: 0, maxCapacity: 0 };
  }
}
