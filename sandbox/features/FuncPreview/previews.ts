/*
 * Builds the list of features that players can look forward to, with the chapter at which each one
 * opens. Named features and additional slots are merged, sorted by chapter and then numbered. The
 * number is the `id` under which the preview table and the collected rewards refer to a preview,
 * so inserting an entry or moving an opening renumbers those after it.
 */
import type { IconName } from "../../art/skin/icons";
import { opensAt, petSlotsOpenAt, skillSlotsOpenAt, type Unlockable } from "../../balance";

/**
 * The opening chapters come from `opensAt`, so the order here matters only between entries with
 * the same chapter.
 */
const announced: [Unlockable, name: string, icon: IconName, promise: string][] = [
  ["skills", "法术", "skill", "召唤法术，横扫群妖"],
  ["pets", "同伴", "pet", "灵兽相随，并肩作战"],
  ["autoRefining", "自动炼制", "auto", "炉火不熄，留哪些由你定"],
  ["idle", "挂机收益", "time", "宝箱自己会装满，随时可领"],
  ["career", "职业", "career", "拳、剑、刀，择一而精"],
  ["bossCopy", "群妖寨", "boss", "每天挑战，赢取元宝"],
  ["dailyTasks", "每日任务", "task", "日行一课，开启宝箱"],
  ["chat", "聊天", "chat", "听听同道们在说什么"],
  ["talents", "经脉", "talent", "打通经脉，永久变强"],
  ["goldCopy", "藏金窟", "goldBar", "追上偷金鼠，夺回金币"],
  ["tower", "试炼塔", "tower", "层层登高，每日有赏"],
  ["handbook", "图鉴", "handbook", "集齐成套，属性更高"],
  ["flyingChest", "飞舞宝箱", "chest", "留意天上飞过的宝箱"],
  ["treasures", "宝物", "treasure", "寻访古物，各有妙用"],
  ["mount", "坐骑", "mount", "驯养坐骑，驰骋山野"],
  ["leaderboards", "排行榜", "rank", "与各路侠客一较高下"],
  ["hiddenWeapon", "法宝", "hiddenWeapon", "法宝护身，自行出击"],
  ["gems", "符石", "ruby", "镶嵌符石，装备更强"],
  ["furnaceFigures", "熔炉外观", "stove", "给熔炉换个模样"],
  ["contract", "战旗", "paperCharm", "祭旗换词条，锁住称心的"],
  ["arena", "擂台", "arena", "登台挑战，与高手争名次"],
  ["research", "修炼", "research", "静心修炼，日有所进"],
  ["mine", "矿洞", "pickaxe", "一锹下去，看看有什么"],
  ["guild", "宗门", "guild", "入一座宗门，与同门相助"],
  ["guildBoss", "幻境", "monster", "与同门并肩，闯一场梦"],
  ["elixirs", "内丹", "elixir", "吸收内丹，脱胎换骨"],
  ["washing", "洗炼", "whetstone", "洗出称心的属性"],
  ["plans", "装备方案", "swap", "几套装备，随时切换"],
  ["offerBoss", "首领悬赏", "monster", "揭榜挑战，论功行赏"],
  ["manor", "庄园", "manor", "种花得果，提防小偷"],
  ["backDecoration", "背饰", "wings", "身披云翎，御风而行"],
  ["runChampionship", "极速狂飙", "horseshoe", "穿过酷热沙海，看谁跑得远"],
  ["breakthrough", "渡劫", "breakthrough", "冲开八穴，渡过天劫"],
  ["spirits", "战魂", "spirit", "唤醒战魂，附于己身"],
  ["fishing", "钓鱼", "fishingRod", "海阔鱼大，愿者上钩"],
  ["parking", "洞天", "parking", "坐骑外出领悟，带回灵火"],
  ["highTalents", "高级经脉", "meditation", "奇经八脉，更进一层"],
  ["crossArena", "跨服擂台", "honor", "各服高手齐聚，分段争先"],
  ["sceneBoss", "野外首领", "boss", "众人合力，挑战山谷巨兽"],
  ["magicEquipment", "仙器", "mirror", "十件仙器，各显神通"],
  ["arenaLadder", "跨服排位赛", "rank", "携众侠客，逐段登高"],
  ["festivals", "寻宝与许愿", "huntToken", "寻宝许愿，每周都有新花样"],
];

/**
 * Numbers the slots before dropping those that open together with an announced feature. If the
 * first slot opens with its feature, the list therefore begins with "二". There are five numerals,
 * so `chapters` may have at most five entries.
 */
const slots = (chapters: number[], name: string, icon: IconName, promise: string) =>
  chapters
    .map((chapter, i) => ({ chapter, name: name + "一二三四五"[i], icon, promise }))
    .filter(({ chapter }) => announced.every(([opening]) => opensAt[opening] !== chapter));

/**
 * The sort is stable: if a skill slot and a pet slot open at the same chapter, the skill slot
 * comes first.
 */
export const previews = [
  ...announced.map(([opening, name, icon, promise]) => ({ chapter: opensAt[opening], name, icon, promise })),
  ...slots(skillSlotsOpenAt, "法术位", "skill", "再多带一门法术"),
  ...slots(petSlotsOpenAt, "同伴位", "pet", "再多带一个同伴"),
]
  .sort((a, b) => a.chapter - b.chapter)
  .map((preview, i) => ({ id: i + 1, ...preview }));
