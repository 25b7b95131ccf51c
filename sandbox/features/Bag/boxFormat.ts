import { BagType } from "../../../src/GamePackage/Configs/GameDefType/BagType";
import type { IconName } from "../../art/skin/icons";
import type { ResourceAmount } from "../../currenciesAndMaterials";

/** A gift box or choice box, as listed in a feature's `rows/boxes.ts`. */
export interface Box {
  code: number;
  name: string;
  color: number;
  icon: IconName;
  about: string;
  bag: BagType;
  /** The contents of a gift box, or the options of a choice box. */
  holds: ResourceAmount[];
  isChoice: boolean;
  /** Where players can get the box, besides the gift packs; keys of `t_itemSource`. */
  source: number[];
  /**
   * For boxes of gems: the level of their gems. When the player chooses a gem for a hole, boxes with higher levels are
   * listed first.
   */
  rank?: number;
}

/** Defines a box that gives all its contents. */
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

/** Defines a box from which the player chooses one item. */
export const choiceBox = (...design: Parameters<typeof giftBox>): Box => ({
  ...giftBox(...design),
  isChoice: true,
});

/** Item codes of the gift boxes and choice boxes that several features give. */
export const BOX_CODE = {
  newcomer: 70001,
  retreat: 70002,
  furnace: 70003,
  redPacket: 70004,
  pedlar: 70011,
  charm: 70012,
  gems: (level: number) => 36_000 + level,
};
