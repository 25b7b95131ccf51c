/*
 * Makes three boxes, for gems of level 1, 3 and 5. The level decides a box's code, name and rank
 * as well as the gems to choose from.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { itemAmount } from "../../../currenciesAndMaterials";
import { BOX_CODE, choiceBox } from "../../Bag/boxFormat";
import { SOURCE } from "../../Bag/itemRows";
import { gems } from "../gemCatalogue";

/**
 * One of each gem in the catalogue that has exactly this level.
 */
const gemsOfLevel = (wanted: number) =>
  gems.filter(({ level }) => level === wanted).map(({ code }) => itemAmount(code));

// biome-ignore format: a table
export default [1, 3, 5].map((level) =>
  choiceBox(BOX_CODE.gems(level), `${level}级符石自选箱`, level, "chest", "各色符石各有一枚", gemsOfLevel(level), { bag: BagType.EquipGem, source: [SOURCE.stalls], rank: level }),
);
