import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { rowsOf } from "../../../rows";
import { table } from "../../../table";

export interface Module extends Record<string, unknown> {
  id: number;
  name: string;
  /** What the player must have reached; without conditions the module is open. */
  condition: { type: Condition; val: number }[];
  /** 1: all conditions must hold, 2: one is enough. */
  openType: 1 | 2;
  /** Where its button stands on the main screen: 1 always shown, 2 foldable, 3 fixed, 4 in the middle. */
  location?: number;
  /** Order among the buttons, smallest first. */
  iconSort?: number;
  /** 1: hidden while the player has folded the buttons. */
  shrinkAndExtend?: number;
  /** Light around the button. */
  effect?: number;
}

const module = (id: number | ModuleName, name: string, type: Condition, val: number): Module => ({
  id: typeof id === "number" ? id : ModuleId[id].id,
  name,
  condition: [{ type, val }],
  openType: 1,
});

/** What opens after which chapter, one thing at a time. Ids without a name are places for skills and companions. */
const byChapter: [chapter: number, module: number | ModuleName, name: string][] = [
  [1, "HangUp", "挂机收益"],
  [2, "DailyTask", "每日任务"],
  [3, "SkillEquip", "法术"],
  [3, 4, "法术位一"],
  [3, "Summon", "召唤"],
  [3, "Summon_Skill", "法术召唤"],
  [4, "StoveAuto", "自动炼制"],
  [4, "FlyBox", "飞舞宝箱"],
  [5, "Pet", "同伴"],
  [5, 14, "同伴位一"],
  [5, "Summon_Pet", "同伴召唤"],
  [5, "Rank", "排行榜"],
  [6, "Copy", "副本"],
  [6, "Copy_1", "首领副本"],
  [6, "SkillEquip2", "法术位二"],
  [7, "Talent", "经脉"],
  [7, "Wiki", "图鉴"],
  [8, "Territory", "领地"],
  [8, "Mine", "密道"],
  [8, "Copy_2", "金币副本"],
  [9, "Research", "修炼"],
  [9, "SingleArena", "武林大会"],
  [10, "Guild", "宗门"],
  [10, "Collection", "藏品"],
  [10, "StoveChange", "熔炉外观"],
  [10, 15, "同伴位二"],
  [11, "Mount", "坐骑"],
  [11, "Copy_3", "试炼副本"],
  [12, "Pata", "试炼塔"],
  [12, 6, "法术位三"],
  [13, "Contract", "战旗"],
  [14, "EquipPlanMainView", "装备方案"],
  [14, "Copy_7", "坐骑副本"],
  [15, "Manor", "庄园"],
  [15, "OfferEnterView", "首领悬赏"],
  [16, 16, "同伴位三"],
  [17, "HiddenWeapons", "法宝"],
  [18, "Copy_5", "组队副本"],
  [19, "ElixirView", "内丹"],
  [20, "FishGame", "钓鱼"],
  [20, 7, "法术位四"],
  [22, "BackDecoration", "背饰"],
  [24, 17, "同伴位四"],
  [25, "Parking", "洞天"],
  [26, "WarriorSpirit", "战魂"],
  [28, 8, "法术位五"],
  [30, "Talent_High", "高级经脉"],
  [30, "GodEquip", "仙器"],
  [30, "Summon_GodEquip", "仙器召唤"],
  [30, 18, "同伴位五"],
];

const byLevel: [level: number, module: ModuleName, name: string][] = [
  [5, "Chat", "聊天"],
  [8, "friend", "好友"],
  [10, "Career", "职业"],
  [25, "EquipGem", "符石"],
  [35, "EquipWash", "洗炼"],
  [40, "PullThrough", "突破"],
];

/** Modules without a row are always open. */
export default table<Module>({
  key: "id",
  rows: [
    ...byChapter.map(([chapter, id, name]) => module(id, name, Condition.Chapter, chapter)),
    ...byLevel.map(([level, id, name]) => module(id, name, Condition.RoleLevel, level)),
    ...(await rowsOf<Module>("t_module")),
  ],
});
