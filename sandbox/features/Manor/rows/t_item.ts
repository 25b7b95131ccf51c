/*
 * Builds the manor's item rows. Seeds and crops are derived from `PLANTS`, while manures, herbs
 * and tea are written out singly.
 */
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { IconName } from "../../../art/skin/icons";
import { type Item, item, SOURCE } from "../../Bag/itemRows";
import { HERBS, MANURE, PLANTS, TEA } from "../gardenBalance";

const here = { source: [SOURCE.manor], jump: SOURCE.manor };
/**
 * The later `source` replaces the one spread from `here`, but `jump` still leads to the manor.
 */
const hereAndThere = { ...here, source: [SOURCE.manor, SOURCE.parking] };
/**
 * Looked up with the plant's id minus 1, so their order must follow the ids in `PLANTS`.
 */
const PLANT_ICONS: IconName[] = ["mushroom", "lotus", "peach"];

/**
 * In the manure rows, `effect` must match the minutes in the text, because speeding up calculates
 * with it.
 */
export default [
  ...PLANTS.map(({ seed, seedName, name, id }) =>
    item(seed, seedName, 2 * id, "seed", `种在庄园里，长出${name}`, {
      ...(id === 1 ? here : hereAndThere),
      type: ItemType.ManorSeed,
      isShow: 0,
      icon: `seed${id}`,
    }),
  ),
  item(MANURE.common, "普通肥料", 2, "magicDust", "庄园里的作物生长时间减少5分钟", {
    ...here,
    type: ItemType.ManorManure,
    isShow: 0,
    icon: "manure1",
    effect: 5,
  }),
  item(MANURE.fine, "精制肥料", 4, "magicDust", "庄园里的作物生长时间减少30分钟", {
    ...hereAndThere,
    type: ItemType.ManorManure,
    isShow: 0,
    icon: "manure2",
    effect: 30,
  }),
  item(HERBS, "花果", 4, "fruit", "庄园里的收获，可以在花果铺换取物品", { ...here, isShow: 0 }),
  item(TEA, "工夫茶", 3, "tea", "给工匠解乏，庄园建筑的升级时间减少5分钟", { ...here, effect: 5 }),
  // Only for display in the garden's windows and its log: players never own them.
  ...PLANTS.map(({ code, name, id }) =>
    item(code, name, 2 * id, PLANT_ICONS[id - 1], "庄园里的作物，采下后换成花果", {
      source: [SOURCE.manor],
      isShow: 0,
    }),
  ),
] satisfies Item[];
