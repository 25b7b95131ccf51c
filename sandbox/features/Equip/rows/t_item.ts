/*
 * Lists the items for equipment and gems, one for each entry of the two catalogues. The attributes
 * shown for a piece are the average values at level 1, without the random deviation that
 * createPiece can add.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { pointAttributes } from "../../../attributesFromBalance";
import { GEMS_TO_MERGE } from "../../../balance";
import { item, SOURCE } from "../../Bag/itemRows";
import { pieces, pointsOfPiece } from "../equipmentCatalogue";
import { gems } from "../gemCatalogue";

/**
 * A gem passes its level where a piece passes its quality. Its type goes into effectStr, which
 * takes text, because `effect` already holds the level.
 */
export default [
  ...pieces.map(({ code, name, part, quality }) =>
    item(code, name, quality, `piece${code}`, "熔炉炼制的装备", {
      type: ItemType.Equip,
      // The item's details show a first-level piece: its level and its attributes.
      effect: 1,
      effectEx: pointAttributes(pointsOfPiece(part, quality, 1)).map(({ id, value }) => ({
        type: id,
        code: value,
      })),
      category: BagType.Equip,
      source: [SOURCE.furnace],
    }),
  ),
  ...gems.map(({ code, type, level, name, icon }) =>
    item(code, name, level, icon, `镶嵌在装备上，${GEMS_TO_MERGE}个相同的符石可以升一级`, {
      type: ItemType.EquipGem,
      category: BagType.EquipGem,
      effect: level,
      effectStr: String(type),
      source: [SOURCE.idle, SOURCE.teamCopy, SOURCE.fishing],
    }),
  ),
];
