/*
 * Crosses ten slots with thirteen materials to list the wearable pieces, and works out the planned
 * strength of a piece. A material's place in its list, counted from 1, is the quality, so
 * reordering that list changes which code and strength belong to a name.
 */
import { EquipType } from "../../../src/GamePackage/Configs/GameDefType/EquipType";
import { chapterAtLevel, pointsOf, QUALITY_STEP, wornQuality } from "../../balance";

/** Weapons also have a name and a picture for each type of career: see `weapons`. */
const slots: [EquipType, name: string][] = [
  [EquipType.Attack, "剑"],
  [EquipType.Cap, "冠"],
  [EquipType.Face, "耳坠"],
  [EquipType.Scapula, "披肩"],
  [EquipType.Clothing, "战袍"],
  [EquipType.Bracelet, "手镯"],
  [EquipType.Glove, "护手"],
  [EquipType.Belt, "腰带"],
  [EquipType.Kneelet, "护膝"],
  [EquipType.Shoe, "云靴"],
];

export const materials = [
  "粗制",
  "青铜",
  "精铁",
  "寒铁",
  "赤金",
  "玄铁",
  "星辰",
  "流光",
  "九霄",
  "太虚",
  "无极",
  "鸿蒙",
  "混元",
];

const weapons = ["拳套", "剑", "刀"];

export const QUALITIES = materials.length;

export const SLOTS = slots.map(([part]) => part);

/**
 * Part 3 at quality 5 gives 20305. Codes stay unique only while qualities are below 100.
 */
export const codeOfPiece = (part: EquipType, quality: number) => 20_000 + 100 * part + quality;

export const pieces = slots.flatMap(([part, name]) =>
  materials.map((material, i) => ({
    code: codeOfPiece(part, i + 1),
    part,
    quality: i + 1,
    name: material + name,
    careerNames: part === EquipType.Attack ? weapons.map((weapon) => material + weapon) : [],
  })),
);

/** Average values: `createPiece` varies them at random. */
export function pointsOfPiece(part: EquipType, quality: number, level: number) {
  const chapter = chapterAtLevel(level);
  const { attack, hp, defense } = pointsOf("equipment", chapter);
  const worth = QUALITY_STEP ** (quality - wornQuality(chapter));
  // The weapon holds a third of the attack and the other nine pieces share two thirds, so a full
  // set of the usual quality adds up to the plan.
  if (part === EquipType.Attack) return { attack: (worth * attack) / 3, hp: 0, defense: 0 };
  const each = worth / (slots.length - 1);
  return { attack: (each * attack * 2) / 3, hp: each * hp, defense: each * defense };
}
