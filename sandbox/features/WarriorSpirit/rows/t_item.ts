/*
 * Makes one bag item per spirit. The spirit's id serves as item code, so grants, choice boxes and
 * exclusion lists can all use the same number. Pink spirits name another source because wishing
 * doesn't give them.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { type Item, SOURCE } from "../../Bag/itemRows";
import { PINK, spirits } from "../spirits";

export default spirits.map(
  ({ id, name, quality, story }): Item => ({
    code: id,
    name,
    color: quality,
    icon: `spirit_${id}`,
    descStr: story,
    isShow: 0,
    effect: 1,
    type: ItemType.WarriorSpirit,
    category: BagType.WarriorSpirit,
    source: [quality === PINK ? SOURCE.spirits : SOURCE.wishes],
  }),
);
