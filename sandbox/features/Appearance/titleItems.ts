/*
 * Makes the bag items that unlock titles; an award without an item id yields an empty array, which
 * `flatMap` drops.
 */
import { item, SOURCE } from "../Bag/itemRows";
import { type TitleAward, titleIcon } from "./appearanceCatalogue";

/** For a feature's `rows/t_item.ts`. */
export const titleItems = (awards: readonly TitleAward[], source: number) =>
  awards.flatMap((award) => {
    const { itemId, name, color } = award;
    const more = { icon: titleIcon(award), source: [source], jump: SOURCE.settings };
    return itemId
      ? item(itemId, `称号·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", more)
      : [];
  });
