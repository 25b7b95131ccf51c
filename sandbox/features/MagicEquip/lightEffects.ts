import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { MagicEquipType as Slot } from "../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import type { IconName } from "../../art/skin/icons";

/** Shown around the wearer. Unlocked by wearing the sword, or all ten pieces, of this stage or a higher one. */
const kinds: [name: string, icon: IconName, aura: string, color: number, stage: number, slot?: Slot][] = [
  ["晨曦", "sevenDays", "hit", 5, 1, Slot.Attack],
  ["清风", "wind", "wind", 5, 1],
  ["寒潭", "ice", "ice", 6, 2, Slot.Attack],
  ["翠微", "sprout", "poison", 6, 2],
  ["丹焰", "flame", "fire", 7, 3, Slot.Attack],
  ["紫电", "thunder", "thunder", 8, 4, Slot.Attack],
];

export const lights = kinds.map(([name, icon, aura, color, stage, slot], i) => ({
  stage,
  slot,
  look: {
    type: AppearanceType.GodEquip1,
    id: i + 1,
    name,
    icon,
    color,
    spine: `effect/${aura}_aura`,
    obtainDesc: slot ? `穿戴${stage}阶仙剑` : `穿齐${stage}阶仙器`,
  },
}));
