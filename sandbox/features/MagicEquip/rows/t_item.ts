/*
 * Turns each piece into an item row. The rules read `effect` as the slot and `effectStr` as the
 * stage, so these two must stay in step with them.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { item, SOURCE } from "../../Bag/itemRows";
import { magicPieces, RANKS, STARS } from "../magicEquipmentCatalogue";

/**
 * The summon weights are 9, 3 and 1 for one, two and three stars.
 */
export default magicPieces.map(({ code, slot, rank, stage, stars, quality, name, icon }) =>
  item(code, name, quality, "relicBlade", "有灵性的仙家器物", {
    type: ItemType.GodEquip,
    category: BagType.GodEquip,
    icon,
    effect: slot,
    effectStr: String(stage),
    effect1: Number(rank === RANKS),
    source: [SOURCE.magicSummon],
    summon: SummonType.GodEquip,
    summonWeight: 3 ** (STARS - stars),
  }),
);
