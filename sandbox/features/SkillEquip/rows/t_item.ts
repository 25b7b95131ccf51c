/*
 * Makes an item row for each equippable skill, so a new skill needs no change here.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { item, SOURCE } from "../../Bag/itemRows";
import { equipSkills } from "../../Battle/skills/equippableSkills";

/**
 * `item` is renamed to `code` because the imported function that builds the row is called `item`
 * too.
 */
export default equipSkills.map(({ item: code, name, quality, icon }) =>
  item(code, name, quality, icon, "集齐后可以强化法术", {
    type: ItemType.Skill,
    category: BagType.Skill,
    source: [SOURCE.summon],
    summon: SummonType.Skill,
  }),
);
