import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { BackDecorationKind } from "../../art/figures/backDecorations";
import { BACK_SKILLS as SKILLS } from "../Battle/skills/catalogue";
import type { CompanionKind } from "../Companion/companionKind";

// biome-ignore format: a table
export const backDecorations: CompanionKind<BackDecorationKind> = {
  name: "背饰", system: "backDecoration", look: AppearanceType.Back, portrait: "back",
  feed: "feathers", levelShare: 1, trait: FightAttrType.beaBackProb, ownBonus: FightAttrType.hpPercent,
  itemType: ItemType.Back, box: 47_300, fragment: "backFragments",
  ordinary: [
    ["kite", "春风纸鸢", 2, 1],
    ["pennants", "四方靠旗", 3, 11],
    ["fans", "山水双扇", 4, 31],
    ["butterfly", "花间蝶翼", 6, 51],
    ["swords", "六合剑屏", 7, 81],
  ],
  senior: [
    ["cranewings", "鹤羽氅", 5, SKILLS.cranewings, "山顶的鹤每年换羽，攒了十年才够"],
    ["ribbon", "绕梁绫", 6, SKILLS.lasting, "曲子停了很久，它还在轻轻地飘"],
    ["jadewings", "碎玉翎", 7, SKILLS.jadewings, "碎了的玉不肯落地，就这样跟着人走"],
    ["fins", "逆鳞鳍", 7, SKILLS.thorned, "每一片都倒着长，碰一下试试"],
    ["nightwings", "子夜翼", 8, SKILLS.nightwings, "从最深的那一刻夜色上裁下来的"],
    ["phoenixwings", "不烬羽", 9, SKILLS.phoenixwings, "烧到只剩一点火星，也还能重新展开"],
  ],
};
