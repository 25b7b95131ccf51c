/*
 * Builds the table of places that an item can point to: where the player obtains it or, in rows
 * such as those for mounts and elixirs, what it is good for. `source` makes the common part of a
 * row and turns a module's name into its numeric id, so that the finished rows hold numbers only.
 * Rows that must open something more precise than the module add `args`. The rows for event tasks
 * and packs add `beside` instead, a map from activity type to window. The ids come from `SOURCE`,
 * which is declared next to the item rows, so both sides must use the same constants.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { CopyType } from "../../../../src/GamePackage/Configs/GameDefType/CopyType";
import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { IconName } from "../../../art/skin/icons";
import { table } from "../../../table";
import { SOURCE } from "../itemRows";

/** `page`: of the module's window, if it isn't the first one. */
const source = (
  id: number,
  name: string,
  icon: IconName,
  module: ModuleName | number,
  decription: string,
  page?: string,
) => ({
  id,
  name,
  icon,
  module: typeof module === "number" ? module : ModuleId[module].id,
  decription,
  ...(page && { args: { page } }),
});

/**
 * Taken out of the enum so that they can be computed keys below: `[Dunhuang]` gives the activity
 * type's value as the key, while `Dunhuang` without brackets would give the word. The first two
 * are keys of both `TASKS` and `PACKS`. `KoiDraw` is in neither, because it has rows of its own at
 * the end of the table.
 */
const { Dunhuang, Dunhuang2, KoiDraw } = ActivityType;
/**
 * Keys of `TASKS` only. The first two share one window and the last two another.
 */
const { ActivityTask1, ActivityTask2, ActivityTask3, ActivityTask4 } = ActivityType;
/**
 * Keys of `PACKS` only: for these events, packs have other activity types than tasks, so a new
 * event of this kind needs an entry in both maps.
 */
const { ActivityGift1, ActivityGift2, ActivityGift3, ActivityGift4 } = ActivityType;

/**
 * Windows of the main events, by activity type. When the player looks for an item that event tasks or packs give, the
 * window of the running event opens.
 */
const TASKS = {
  [Dunhuang]: "ActTreasureTaskView",
  [Dunhuang2]: "ActTreasureTaskView",
  [ActivityTask1]: "ActTaskView",
  [ActivityTask2]: "ActTaskView",
  [ActivityTask3]: "ActPrayLotteryTaskView",
  [ActivityTask4]: "ActPrayLotteryTaskView",
};
/**
 * The counterpart of `TASKS` for packs. The type `Record<number, string>`, as which both maps are
 * passed on, doesn't demand any particular key, so the compiler won't report an activity type that
 * was forgotten here.
 */
const PACKS = {
  [Dunhuang]: "ActTreasureGiftView",
  [Dunhuang2]: "ActTreasureGiftView",
  [ActivityGift1]: "ActGiftView",
  [ActivityGift2]: "ActGiftView",
  [ActivityGift3]: "ActPrayLotteryGiftView",
  [ActivityGift4]: "ActPrayLotteryGiftView",
};

/**
 * The id and the windows are parameters because two rows are made this way: one for the main
 * events and one for the koi event. Both have the same name, icon and description, and differ only
 * in `id` and `beside`.
 */
const tasksOf = (id: number, beside: Record<number, string>) => ({
  ...source(id, "活动任务", "task", "ActivityInfo", "完成活动的任务获得"),
  beside,
});
/**
 * Like `tasksOf`, but for packs. The module is the same, `ActivityInfo`, so only `beside` leads to
 * the window with the packs instead of the one with the tasks.
 */
const packsOf = (id: number, beside: Record<number, string>) => ({
  ...source(id, "活动礼包", "gift", "ActivityInfo", "打开活动的礼包获得"),
  beside,
});

/**
 * Rows are keyed by `id`, so each one needs its own member of `SOURCE`. Modules may repeat:
 * `SOURCE.mount` and `SOURCE.mountSenior` both open `Mount`, but the second passes a page, which
 * `source` turns into `args: { page: "MountSeniorView" }`. Where the argument isn't a page, the
 * row spreads `source(...)` and sets `args` itself, as with `type`, `copyId` and `index`. There,
 * `args` must come after the spread, or a page given to `source` would replace it.
 */
export default table({
  key: "id",
  rows: [
    source(SOURCE.idle, "挂机收益", "time", "HangUp", "挂机时间越长，收益越多"),
    source(SOURCE.furnace, "熔炉炼制", "furnace", "mainWindow", "炼制装备获得，卖掉可换金币"),
    source(SOURCE.copies, "副本", "dungeon", "Copy", "挑战副本获得"),
    source(SOURCE.summon, "召唤", "summon", "Summon", "召唤有概率获得"),
    source(SOURCE.shop, "商城", "shop", "Recharge", "在商城购买"),
    source(SOURCE.gifts, "限购商城", "gift", "GiftWeek", "每日和每周礼包中获得"),
    source(SOURCE.tasks, "每日任务", "task", "DailyTask", "完成每日任务获得"),
    source(SOURCE.mainTasks, "主线任务", "adventure", "mainWindow", "完成主线任务获得"),
    {
      ...source(SOURCE.stalls, "符石铺", "shop", "Recharge", "在商城用元宝购买"),
      args: { type: ActivityType.FairyStone },
    },
    source(SOURCE.guild, "宗门", "guild", "Guild", "捐献、互助和演武都有贡献"),
    source(SOURCE.mine, "矿洞", "mine", "Mine", "在矿洞中挖掘获得"),
    source(SOURCE.research, "修炼", "research", "Research", "加快修炼"),
    source(SOURCE.chapters, "闯关", "adventure", "mainWindow", "击败沿途的怪物获得"),
    source(SOURCE.bossCopy, "群妖寨", "boss", "Copy_1", "令牌每日补足，挑战获得"),
    source(SOURCE.goldCopy, "藏金窟", "goldBar", "Copy_2", "令牌每日补足，挑战获得"),
    source(SOURCE.treasureCopy, "沉沙古墟", "treasure", "Copy_3", "令牌每日补足，挑战获得"),
    {
      ...source(SOURCE.contractCopy, "点兵台", "paperCharm", "Copy", "令牌每日补足，挑战获得"),
      args: { copyId: CopyType.Copy4 },
    },
    source(SOURCE.mountCopy, "坐骑试炼", "horseshoe", "Copy_7", "令牌每日补足，挑战获得"),
    source(SOURCE.offerBoss, "首领悬赏", "monster", "OfferEnterView", "挑战悬赏首领获得"),
    source(SOURCE.tower, "试炼塔", "tower", "Pata", "登塔和每日奖励中获得"),
    source(SOURCE.spiritTrial, "古寺夺宝", "spirit", "WarriorSpiritCopyView", "挑战古寺守卫获得"),
    source(SOURCE.petSummon, "同伴召唤", "pet", "Summon_Pet", "召唤有概率获得"),
    source(SOURCE.magicSummon, "仙器召唤", "summon", "Summon_GodEquip", "召唤有概率获得"),
    source(SOURCE.wishes, "战魂祈愿", "wishLantern", "WarriorSpiritLottery", "祈愿有概率获得"),
    source(SOURCE.mount, "坐骑", "mount", "Mount", "培养坐骑"),
    source(SOURCE.hiddenWeapon, "法宝", "hiddenWeapon", "HiddenWeapons", "培养法宝"),
    source(SOURCE.backDecoration, "背饰", "wings", "BackDecoration", "培养背饰"),
    source(SOURCE.mountSenior, "珍稀坐骑", "mount", "Mount", "解锁珍稀坐骑，为它升星", "MountSeniorView"),
    source(
      SOURCE.hiddenWeaponSenior,
      "珍稀法宝",
      "hiddenWeapon",
      "HiddenWeapons",
      "解锁珍稀法宝，为它升星",
      "HiddenWeaponsSeniorView",
    ),
    source(
      SOURCE.backDecorationSenior,
      "珍稀背饰",
      "wings",
      "BackDecoration",
      "解锁珍稀背饰，为它升星",
      "BackDecorationSeniorView",
    ),
    source(SOURCE.spirits, "战魂", "spirit", "WarriorSpirit", "培养战魂"),
    source(
      SOURCE.magicEquipment,
      "仙器",
      "mirror",
      "GodEquipBreakDown",
      "强化仙器",
      "MagicEquipDisposeStrengthenView",
    ),
    source(SOURCE.elixirs, "内丹", "elixir", "ElixirView", "吸收内丹"),
    source(SOURCE.heroes, "侠客", "hero", "PlayerRole", "培养侠客"),
    source(SOURCE.career, "职业", "swap", "PlayerMain", "选择职业"),
    source(SOURCE.settings, "设置", "appearance", "Setting", "更换时装和外观"),
    { ...source(SOURCE.outfits, "时装", "appearance", "Setting", "解锁和升级时装"), args: { index: 1 } },
    source(SOURCE.arena, "擂台", "arena", "ArenaMainView", "每天在擂台上挑战获得"),
    source(SOURCE.crossArena, "跨服擂台", "honor", "CrossQualifying", "在跨服擂台的挑战次数旁购买"),
    source(SOURCE.ladder, "跨服排位赛", "rank", "ArenaView", "每天补足，也可以购买"),
    source(SOURCE.runChampionship, "极速狂飙", "horseshoe", "RunChampionship", "跑得越远，奖励越多"),
    source(SOURCE.teamCopy, "同心关", "dungeon", "Copy_5", "三人结伴守关获得"),
    source(SOURCE.sceneBoss, "野外首领", "boss", "SceneBoss", "与众人合力挑战获得"),
    source(SOURCE.manor, "庄园", "manor", "Manor", "收获、补充，或用花果换取"),
    source(SOURCE.parking, "洞天", "parking", "Parking", "坐骑在洞天里领悟获得"),
    source(SOURCE.fishing, "钓鱼", "fish", "FishGame", "钓鱼获得"),
    source(SOURCE.festivals, "活动", "activity", "ActivityInfo", "参加节庆活动获得"),
    tasksOf(SOURCE.eventTasks, TASKS),
    packsOf(SOURCE.eventPacks, PACKS),
    tasksOf(SOURCE.koiTasks, { [KoiDraw]: "ActTreasureTaskView_koi" }),
    packsOf(SOURCE.koiPacks, { [KoiDraw]: "ActTreasureGiftView_koi" }),
    source(SOURCE.races, "冲榜", "rank", "RankActivityMain", "按冲榜的名次获得"),
    source(SOURCE.passes, "战令", "pass", "WarOrderMain", "提升战令等级获得"),
    source(SOURCE.signIn, "七日签到", "signIn", "SevenDaySign", "每天签到获得"),
    source(SOURCE.sevenDays, "七日目标", "sevenDays", "SevenDayTask", "完成七日目标获得"),
    source(SOURCE.wheel, "幸运转盘", "wheel", "OnlineTurntable", "抽奖有概率获得"),
    source(SOURCE.stagedEvent, "庆典活动", "redPacket", "WiveActivityTaskView", "完成庆典的各个阶段获得"),
    source(SOURCE.chapterEvent, "闯关有礼", "adventure", "ChapterActivity", "闯过指定的关卡获得"),
    source(SOURCE.guildScience, "宗门传功", "meditation", "GuildScience", "打通传功经脉"),
    source(SOURCE.guildTrial, "宗门演武", "boss", "GuildBoss", "每天在演武场挑战获得"),
    source(SOURCE.guildBoss, "幻境", "monster", "DreamlandBoss", "与同门一起讨伐获得"),
    source(SOURCE.friends, "好友", "friends", "friend", "好友互赠爱心获得"),
    source(SOURCE.cardFlip, "翻牌", "ticket", "Flop", "翻牌获得"),
    source(SOURCE.cardStall, "翻牌铺", "ticket", "FlopShop", "打开铺中的礼包获得"),
    source(SOURCE.furnaceLevel, "熔炉升级", "furnace", "StoveUpgradeView", "加快熔炉升级"),
    source(SOURCE.coupons, "金券", "coupon", "OnSaleRecharge", "用现金购买"),
  ],
});
