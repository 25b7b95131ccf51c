import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { IconName } from "../../../art/skin/icons";
import { table } from "../../../table";
import { SOURCE } from "../items";

/** A `page` says which one of the module's window, where that isn't its own first. */
const source = (
  id: number,
  name: string,
  icon: IconName,
  module: ModuleName,
  decription: string,
  page?: string,
) => ({
  id,
  name,
  icon,
  module: ModuleId[module].id,
  decription,
  ...(page && { args: { page } }),
});

export default table({
  key: "id",
  rows: [
    source(SOURCE.idle, "挂机收益", "time", "HangUp", "挂机时间越长，收益越多"),
    source(SOURCE.furnace, "熔炉炼制", "furnace", "mainWindow", "点击熔炉，炼制装备"),
    source(SOURCE.copies, "副本", "dungeon", "Copy", "挑战副本获得"),
    source(SOURCE.summon, "召唤", "summon", "Summon", "召唤有几率获得"),
    source(SOURCE.shop, "商城", "shop", "Recharge", "在商城购买"),
    source(SOURCE.gifts, "限购商城", "gift", "GiftWeek", "每日和每周礼包中获得"),
    source(SOURCE.tasks, "每日任务", "task", "DailyTask", "完成每日任务获得"),
    source(SOURCE.mainTasks, "主线任务", "adventure", "mainWindow", "完成主线任务获得"),
    source(SOURCE.stalls, "集市", "shop", "Recharge", "在商城用元宝购买"),
    source(SOURCE.guild, "宗门", "guild", "Guild", "参与宗门活动获得"),
    source(SOURCE.mine, "密道", "mine", "Mine", "在密道中挖掘获得"),
    source(SOURCE.research, "修炼", "research", "Research", "加快修炼"),
    source(SOURCE.chapters, "闯关", "adventure", "mainWindow", "击败沿途的妖怪获得"),
    source(SOURCE.bossCopy, "首领副本", "boss", "Copy_1", "每天可以挑战两次"),
    source(SOURCE.goldCopy, "金币副本", "goldBar", "Copy_2", "每天可以挑战两次"),
    source(SOURCE.treasureCopy, "藏品副本", "treasure", "Copy_3", "每天可以挑战两次"),
    source(SOURCE.contractCopy, "战旗副本", "paperCharm", "Copy", "每天可以挑战两次"),
    source(SOURCE.mountCopy, "坐骑副本", "horseshoe", "Copy_7", "每天可以挑战两次"),
    source(SOURCE.offerBoss, "首领悬赏", "monster", "OfferEnterView", "讨伐悬赏首领获得"),
    source(SOURCE.tower, "试炼塔", "tower", "Pata", "登塔和每日奖励中获得"),
    source(SOURCE.spiritTrial, "战魂试炼", "spirit", "WarriorSpiritCopyView", "挑战战魂试炼获得"),
    source(SOURCE.petSummon, "同伴召唤", "pet", "Summon_Pet", "召唤有几率获得"),
    source(SOURCE.magicSummon, "仙器召唤", "summon", "Summon_GodEquip", "召唤有几率获得"),
    source(SOURCE.wishes, "战魂祈愿", "wishLantern", "WarriorSpiritLottery", "祈愿有几率获得"),
    source(SOURCE.mount, "坐骑", "mount", "Mount", "培养坐骑"),
    source(SOURCE.hiddenWeapon, "法宝", "hiddenWeapon", "HiddenWeapons", "培养法宝"),
    source(SOURCE.backDecoration, "背饰", "wings", "BackDecoration", "培养背饰"),
    source(SOURCE.spirits, "战魂", "spirit", "WarriorSpirit", "培养战魂"),
    source(
      SOURCE.magicEquipment,
      "仙器",
      "mirror",
      "GodEquipBreakDown",
      "强化仙器",
      "MagicEquipDisposeStrengthenView",
    ),
    source(SOURCE.elixirs, "内丹", "elixir", "ElixirView", "服用内丹"),
    source(SOURCE.heroes, "角色", "hero", "PlayerRole", "培养角色"),
    source(SOURCE.career, "职业", "swap", "PlayerMain", "选择职业"),
    source(SOURCE.settings, "设置", "appearance", "Setting", "更换时装和外观"),
  ],
});
