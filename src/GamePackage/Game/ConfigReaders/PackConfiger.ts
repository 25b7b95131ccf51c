import type { BagType } from "../../Configs/GameDefType/BagType";

export interface PackInfo {
  type: BagType;
  /** Slots; 0 leaves it to the server. */
  capacity: number;
  maxCapacity: number;
}

/** What the client itself settles about a bag. It settles nothing yet: the server gives the capacity. */
export class PackConfiger {
  static getDict: Partial<Record<BagType, PackInfo>> = {};

  /** @published */
  static getPackInfoByType(type: BagType): PackInfo {
    return PackConfiger.getDict[type] ?? { type, capacity: 0, maxCapacity: 0 };
  }
}
