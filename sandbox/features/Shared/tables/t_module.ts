import type { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAt, petSlotsOpenAt, skillSlotsOpenAt, type Unlockable } from "../../../balance";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { opensAfter } from "../opensAfter";

/** For modules (parts of the game that can be locked) that stay closed. */
const NEVER = -1;

export interface Module extends Record<string, unknown> {
  id: number;
  name: string;
  /** Without any, the module is open from the start. */
  condition: { type: Condition | typeof NEVER; val: number }[];
  /** 1: all conditions are required, 2: one is enough. */
  openType: 1 | 2;
  /**
   * Of the button on the home screen: 1 in the column at the left edge, 2 in the grid at the upper right, which players
   * can fold away, 3 at the lower right (the idle chest), 4 at the top (the preview of the next feature).
   */
  location?: number;
  /** The button with the smallest number comes first. */
  iconSort?: number;
  /** 1: hidden while the player has folded the buttons away. */
  shrinkAndExtend?: number;
  /** Light around the button: 0 none, 1 a glow, 2 a frame. */
  effect?: number;
}

type Id = number | ModuleName;
const idOf = (id: Id) => (typeof id === "number" ? id : ModuleId[id].id);

/** `opensAt` in `sandbox/balance` says when. */
// biome-ignore format: a table
const openings: Partial<Record<Unlockable, [Id, name: string][]>> = {
  equipment: [["FuncPreview", "功能预告"], ["BagView", "背包"]],
  skills: [["SkillEquip", "法术"], ["MainPlayer", "侠客"], ["Summon", "召唤"], ["Summon_Skill", "法术召唤"], ["Shop", "商城"]],
  pets: [["Pet", "同伴"], ["PetMain", "同伴"], ["Summon_Pet", "同伴召唤"]],
  // `OfflineHang` opens this early so that players who leave after a few minutes find rewards on the next day.
  autoRefining: [["StoveAuto", "自动炼制"], ["OfflineHang", "离线收益"]],
  idle: [["HangUp", "挂机收益"]],
  career: [["Career", "职业"], ["PlayerMain", "职业"]],
  bossCopy: [["Copy", "副本"], ["Copy_1", "群妖寨"]],
  dailyTasks: [["DailyTask", "每日任务"]],
  chat: [
    ["Chat", "聊天"], ["ActShare", "好友邀请"], ["friend", "好友"], ["GameClub", "游戏圈"], ["Facebook", "社区"],
    ["Douyin", "侧边栏"], ["AddTable", "添加桌面"], ["DouyinRecord", "录像"], ["GoogleGrade", "评分"],
  ],
  talents: [["Talent", "经脉"]],
  goldCopy: [["Copy_2", "藏金窟"]],
  signIn: [["SevenDaySign", "七日签到"]],
  territory: [["Territory", "领地"]],
  tower: [["Pata", "试炼塔"]],
  handbook: [["Wiki", "图鉴"]],
  flyingChest: [["FlyBox", "飞舞宝箱"]],
  battleSpeed: [["SpeedPrivilege", "战斗加速"], ["Simplify", "精简模式"]],
  treasures: [["Collection", "宝物"], ["Copy_3", "沉沙古墟"]],
  mount: [["Copy_7", "坐骑试炼"]],
  leaderboards: [["Rank", "排行榜"]],
  hiddenWeapon: [["HiddenWeapons", "法宝"]],
  sevenDays: [["SevenDayTask", "七日目标"], ["ChapterActivity", "闯关有礼"], ["SecondWeekTask", "次周目标"]],
  gems: [["EquipGem", "符石"]],
  furnaceFigures: [["StoveChange", "熔炉外观"]],
  gifts: [
    ["Recharge", "充值"], ["GiftWeek", "限购礼包"], ["SurpriseGift", "惊喜礼包"], ["DayGift", "每日礼包"], ["Bless", "祝福"],
    ["Vip", "贵宾"], ["OnSaleRecharge", "特惠"], ["Privilege_Month", "月卡"], ["Privilege_Forever", "终身卡"],
    ["Privilege_Ad", "免广告卡"], ["PrivilegeLian_qi", "炼器卡"], ["PrivilegeFight", "战斗卡"], ["PrivilegeReward", "奖励卡"],
    ["ActivityEnter", "福利"], ["WarOrderMain", "战令"],
  ],
  contract: [["Contract", "战旗"]],
  arena: [["ArenaMainView", "擂台"], ["SingleArena", "本服擂台"]],
  research: [["Research", "修炼"], ["ResearchCardView", "修炼卡"]],
  wheel: [["OnlineTurntable", "幸运转盘"], ["ActivityInfo", "活动"]],
  firstOffer: [["FirstRecharge", "首礼"]],
  guild: [["Guild", "宗门"], ["GuildActEnter", "宗务"], ["GuildBoss", "宗门演武"], ["GuildScience", "宗门传功"]],
  mine: [["Mine", "矿洞"], ["Privilege_mining", "自动挖矿卡"]],
  guildBoss: [["DreamlandBoss", "幻境"]],
  elixirs: [["ElixirView", "内丹"]],
  washing: [["EquipWash", "洗炼"]],
  teamCopy: [["Copy_5", "同心关"]],
  plans: [["EquipPlanMainView", "装备方案"]],
  offerBoss: [["OfferEnterView", "首领悬赏"]],
  stagedEvent: [["WiveActivityTaskView", "庆典活动"]],
  backDecoration: [["BackDecoration", "背饰"]],
  manor: [["Manor", "庄园"], ["Privilege_Zhuang_yuan", "庄园卡"]],
  breakthrough: [["PullThrough", "渡劫"]],
  runChampionship: [["RunChampionship", "极速狂飙"], ["PrivilegeFire", "清凉卡"]],
  spirits: [
    ["WarriorSpirit", "战魂"], ["WarriorSpiritCopyView", "古寺夺宝"], ["WarriorSpiritLottery", "战魂祈愿"],
    ["WarriorSpiritMixView", "战魂融合"],
  ],
  fishing: [["FishGame", "钓鱼"], ["FishGameRank", "鱼王争霸"], ["PrivilegeFish", "钓鱼特权卡"]],
  races: [["RankActivity", "冲榜"], ["RankActivityMain", "冲榜"]],
  parking: [["Parking", "洞天"]],
  highTalents: [["Talent_High", "高级经脉"]],
  highScience: [["GuildScience_High", "高级宗门传功"]],
  crossArena: [["CrossQualifying", "跨服擂台"]],
  sceneBoss: [["SceneBoss", "野外首领"], ["PrivilegeSceneBoss", "首领卡"]],
  festivals: [["Flop", "翻牌"], ["FlopShop", "翻牌铺"]],
  arenaLadder: [["ArenaView", "跨服排位赛"]],
  magicEquipment: [["GodEquip", "仙器"], ["GodEquipBreakDown", "仙器分解"], ["Summon_GodEquip", "仙器召唤"]],
};

/** Each slot is a module of its own. */
const slots = [
  { firstId: 4, name: "法术位", chapters: skillSlotsOpenAt },
  { firstId: 14, name: "同伴位", chapters: petSlotsOpenAt },
];

/** They need rows, because a module without a row is open. */
const closed: [Id, name: string][] = [
  // All equipment comes from the furnace.
  ["Summon_Equip", "装备召唤"],
  // Privilege cards last a month or for ever. The ad-free card does the same as the pack that removes videos.
  ["Privilege_Week", "周卡"],
  ["IngoreAdGift", "免广告礼包"],
  // Replaced by `NewAccRecharge`, an event of the same name.
  ["AccRecharge", "累充返礼"],
];

const folding = (iconSort: number, effect = 0) => ({ location: 2, iconSort, shrinkAndExtend: 1, effect });
const homeButtons: Partial<Record<ModuleName, Partial<Module>>> = {
  FuncPreview: { location: 4 },
  HangUp: { location: 3 },
  DailyTask: { location: 1, iconSort: 1 },
  ArenaMainView: { location: 1, iconSort: 2 },
  Recharge: folding(1),
  SurpriseGift: folding(2, 1),
  // The next three share one position with the main timed events: see `place` in `HomeButton`.
  ChapterActivity: folding(1),
  WiveActivityTaskView: folding(2),
  FirstRecharge: folding(3, 2),
  ActivityEnter: folding(4),
  SevenDayTask: folding(5),
  // Shares a position with `SevenDayTask`, whose button disappears after the first week.
  ActivityInfo: folding(6),
  RankActivity: folding(7),
  OnSaleRecharge: folding(6),
  Bless: folding(7),
  GuildActEnter: folding(10),
  // At most one of the next three is shown, depending on the host app and the store channel.
  GameClub: folding(11),
  Facebook: folding(11),
  Douyin: folding(11),
  AddTable: folding(12),
};

const module = (id: Id, name: string, condition: Module["condition"]): Module => ({
  id: idOf(id),
  name,
  condition,
  openType: 2,
  ...(typeof id === "string" && homeButtons[id]),
});

export default table<Module>({
  key: "id",
  rows: [
    ...(Object.keys(opensAt) as Unlockable[]).flatMap((opening) =>
      (openings[opening] ?? []).map(([id, name]) => module(id, name, opensAfter(opensAt[opening]))),
    ),
    ...slots.flatMap(({ firstId, name, chapters }) =>
      chapters.map((chapter, i) => module(firstId + i, name + "一二三四五"[i], opensAfter(chapter))),
    ),
    ...closed.map(([id, name]) => module(id, name, [{ type: NEVER, val: 0 }])),
    ...(await rowsFromFeatures<Module>("t_module")),
  ],
});
