import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { MountKind } from "../../art/figures/mounts";
import { TAMING } from "../../balance";
import { MOUNT_SKILLS as SKILLS } from "../Battle/skills/catalogue";
import type { CompanionKind } from "../Companion/companionKind";

// biome-ignore format: a table
export const mounts: CompanionKind<MountKind> = {
  name: "坐骑", system: "mount", look: AppearanceType.Mount, portrait: "mount",
  feed: "mountFeed", levelShare: 1 - TAMING.share, trait: FightAttrType.dodge, ownBonus: FightAttrType.hpPercent,
  itemType: ItemType.Mount, box: 47_100, fragment: "mountFragments",
  ordinary: [
    ["donkey", "青溪小驴", 2, 1],
    ["horse", "枣骝马", 3, 11],
    ["camel", "沙海驼", 4, 21],
    ["tortoise", "负山龟", 5, 41],
    ["skiff", "莲叶舟", 6, 61],
    ["crane", "云阶鹤", 7, 81],
  ],
  senior: [
    ["deer", "衔芝鹿", 5, SKILLS.deer, "总能在石缝里找到灵芝，自己却从来不吃"],
    ["ox", "撼地犍", 6, SKILLS.ox, "犁过的地比别人走过的路还长，脾气也一样硬"],
    ["charger", "焰鬃骁", 7, SKILLS.horse, "鬃毛是烽火燎过的，从此再没熄灭"],
    ["rhino", "玄甲犀", 7, SKILLS.armoured, "披着一身旧城门的铁，箭雨只当是挠痒"],
    ["cloud", "出岫云", 8, SKILLS.cloud, "清晨从山坳里溜出来，就再也不肯回去"],
    ["tiger", "惊蛰虎", 9, SKILLS.thundering, "每年第一声春雷，都是它打的哈欠"],
  ],
};
