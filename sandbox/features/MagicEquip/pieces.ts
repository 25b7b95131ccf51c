import { MagicEquipType as Slot } from "../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import type { IconName } from "../../art/skin/icons";

const slots: [Slot, name: string, icon: IconName][] = [
  [Slot.Attack, "破晓枪", "spear"],
  [Slot.Cap, "栖霞冠", "privilege"],
  [Slot.Face, "映雾镜", "mirror"],
  [Slot.Scapula, "流岚帔", "cloak"],
  [Slot.Clothing, "叠嶂衣", "robe"],
  [Slot.Bracelet, "锁月环", "ring"],
  [Slot.Glove, "镇岳印", "seal"],
  [Slot.Belt, "束云带", "belt"],
  [Slot.Kneelet, "凝露珠", "pearl"],
  [Slot.Shoe, "逐岚轮", "wheel"],
];

/** Stages of a piece: its quality, and what is written on it. */
const stages = [
  { quality: 5, mark: "灵" },
  { quality: 6, mark: "玄" },
  { quality: 7, mark: "仙" },
  { quality: 8, mark: "圣" },
];

export const STARS = 3;

export const magicPieces = slots.flatMap(([slot, name, icon]) =>
  stages.flatMap(({ quality, mark }, stage) =>
    Array.from({ length: STARS }, (_, star) => ({
      code: 600_000 + 1000 * slot + 10 * stage + star + 1,
      slot,
      stage: stage + 1,
      stars: star + 1,
      quality,
      name: `${name}·${mark}`,
      icon,
      /** Three pieces make the next one; the last of a stage leads to the next stage. */
      next:
        star + 1 < STARS
          ? 600_000 + 1000 * slot + 10 * stage + star + 2
          : stage + 1 < stages.length
            ? 600_000 + 1000 * slot + 10 * (stage + 1) + 1
            : 0,
    })),
  ),
);
