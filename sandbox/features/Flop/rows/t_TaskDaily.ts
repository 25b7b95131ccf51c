/*
 * Lists the four daily tasks that earn card flip tokens while the event runs.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { itemAmount } from "../../../currenciesAndMaterials";
import { eventTask } from "../../DailyTask/eventTask";
import { TOKEN } from "../../EventParts/drawTokens";

/**
 * Shared by all four tasks, so a day gives 4 * 3 = 12 tokens. The free pack's amount is matched to
 * this sum, so change both together.
 */
const reward = [itemAmount(TOKEN.flip, 3)];

export default [
  eventTask(ActivityType.Flop, 1, RecordType.DayLogin, 1, "登录游戏%s次", "mainWindow", reward),
  eventTask(ActivityType.Flop, 2, RecordType.GetHangReward, 2, "领取%s次挂机收益", "HangUp", reward),
  eventTask(ActivityType.Flop, 3, RecordType.CopyTimes, 4, "通关或扫荡%s次副本", "Copy", reward),
  eventTask(ActivityType.Flop, 4, RecordType.SummonCount, 30, "召唤%s次", "Summon", reward),
];
