/*
 * Makes a bag item for each pet, with the pet's own name, quality and description, and an icon
 * named after its figure, such as pet_rabbit.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { item, SOURCE } from "../../Bag/itemRows";
import { pets } from "../pets";

/**
 * `item` is renamed to `code` because the imported function has the same name.
 */
export default pets.map(({ item: code, name, quality, figure, about }) =>
  item(code, name, quality, "pet", about, {
    icon: `pet_${figure}`,
    type: ItemType.Pet,
    category: BagType.Pet,
    source: [SOURCE.petSummon],
    summon: SummonType.Pet,
  }),
);
