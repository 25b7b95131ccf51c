import { BagType } from "../../../src/GamePackage/Configs/GameDefType/BagType";
import type { IconName } from "../../art/skin/icons";
import type { ResourceAmount } from "../../currenciesAndMaterials";

/** An entry of a feature's `rows/boxes.ts`. */
export interface Box {
  code: number;
  name: string;
  color: number;
  icon: IconName;
  about: string;
  bag: BagType;
  /** What the box gives, or the options of a choice box. */
  holds: ResourceAmount[];
  isChoice: boolean;
  /** Keys of `t_itemSource`. Without any, daily and weekly gift packs that contain the box count as its source. */
  source: number[];
  /**
   * For boxes of gems: their level. When the player chooses a gem for a hole, boxes with higher levels are listed
   * first.
   */
  rank?: number;
}

export const giftBox = (
  ...[code, name, color, icon, about, holds, more]: [
    code: number,
    name: string,
    color: number,
    icon: IconName,
    about: string,
    holds: ResourceAmount[],
    more?: Partial<Box>,
  ]
): Box => ({
  code,
  name,
  color,
  icon,
  about,
  holds,
  isChoice: false,
  source: [],
  bag: BagType.GiftBox,
  ...more,
});

export const choiceBox = (...design: Parameters<typeof giftBox>): Box => ({
  ...giftBox(...design),
  isChoice: true,
});

/** Boxes that other features give. */
export const BOX_CODE = {
  newcomer: 70001,
  retreat: 70002,
  furnace: 70003,
  redPacket: 70004,
  pedlar: 70011,
  charm: 70012,
  gems: (level: number) => 36_000 + level,
};
