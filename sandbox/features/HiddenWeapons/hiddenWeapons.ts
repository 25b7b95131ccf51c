import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { HiddenWeaponKind } from "../../art/figures/hiddenWeapons";
import { HIDDEN_WEAPON_SKILLS as SKILLS } from "../Battle/skills/catalogue";
import type { CompanionKind } from "../Companion/companionKind";

// biome-ignore format: a table
export const hiddenWeapons: CompanionKind<HiddenWeaponKind> = {
  name: "法宝", system: "hiddenWeapon", look: AppearanceType.Artifact, portrait: "weapon",
  feed: "ore", levelShare: 1, trait: FightAttrType.critDamage, ownBonus: FightAttrType.attackPercent,
  itemType: ItemType.HiddenWeapons, box: 47_200, fragment: "weaponFragments",
  ordinary: [
    ["coin", "压胜钱", 2, 1],
    ["bell", "檐角铃", 3, 11],
    ["brush", "点墨笔", 4, 31],
    ["mirror", "秋水镜", 6, 51],
    ["seal", "青峰玺", 7, 81],
  ],
  senior: [
    ["star", "追星镖", 5, SKILLS.star, "出手比流星慢半步，所以总在追"],
    ["hook", "倒须钩", 6, SKILLS.barbed, "渔家传下来的手艺，进去容易出来难"],
    ["gourd", "冷焰葫芦", 7, SKILLS.gourd, "装过三年雪水，吐出来的火都是凉的"],
    ["spike", "透骨锥", 7, SKILLS.piercing, "冰川深处磨了千年，再厚的甲也只当是纸"],
    ["umbrella", "细雨伞", 8, SKILLS.umbrella, "伞下无雨，伞外全是针"],
    ["lotus", "千瓣莲", 9, SKILLS.lotus, "一瓣一道机簧，开到最后一瓣的人还没有过"],
  ],
};
