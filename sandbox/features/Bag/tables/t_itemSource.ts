import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { IconName } from "../../../art/skin/icons";
import { table } from "../../../table";
import { SOURCE } from "../items";

const source = (id: number, name: string, icon: IconName, module: ModuleName, decription: string) => ({
  id,
  name,
  icon,
  module: ModuleId[module].id,
  decription,
});

export default table({
  key: "id",
  rows: [
    source(SOURCE.idle, "挂机收益", "time", "HangUp", "挂机时间越长，收益越多"),
    source(SOURCE.furnace, "熔炉炼制", "furnace", "mainWindow", "点击熔炉，炼制装备"),
    source(SOURCE.copies, "副本", "dungeon", "Copy", "挑战副本获得"),
    source(SOURCE.summon, "召唤", "summon", "Summon", "召唤有几率获得"),
    source(SOURCE.shop, "商城", "shop", "Recharge", "在商城购买"),
    source(SOURCE.tasks, "每日任务", "task", "DailyTask", "完成每日任务获得"),
    source(SOURCE.guild, "宗门", "guild", "Guild", "参与宗门活动获得"),
    source(SOURCE.mine, "密道", "mine", "Mine", "在密道中挖掘获得"),
    source(SOURCE.research, "修炼", "research", "Research", "加快修炼"),
  ],
});
