import { BagType } from "../../../src/GamePackage/Configs/GameDefType/BagType";
import type { IconName } from "../../art/skin/icons";
import type { ResourceAmount } from "../../catalogue";

/** An entry of a feature's `rows/boxes.ts`. */
export interface Box {
  code: number;
  name: string;
  color: number;
  icon: IconName;
  about: string;
  bag: BagType;
  /** All that the box gives, or what the player chooses from. */
  holds: ResourceAmount[];
  isChoice: boolean;
  /** Where it comes from besides the gifts. */
  source: number[];
}

/** Gives all it holds. */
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

/** The player takes one thing. */
export const choiceBox = (...design: Parameters<typeof giftBox>): Box => ({
  ...giftBox(...design),
  isChoice: true,
});

/** The codes of the boxes, for those who give them. */
export const BOX_CODE = {
  newcomer: 70001,
  retreat: 70002,
  furnace: 70003,
  redPacket: 70004,
  pedlar: 70011,
  charm: 70012,
  gems: (level: number) => 36_000 + level,
};
