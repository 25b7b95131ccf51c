import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { itemAmount, type ResourceAmount } from "../../currenciesAndMaterials";

export interface EventTask {
  id: number;
  recordId: number;
  /** Which of the record's rewards the task pays. Always 1, because each task has a record of its own. */
  seq: number;
  recordType: RecordType;
  count: number;
  name: string;
  reward: ResourceAmount[];
  sort: number;
}

/** Don't count anything that grows every second: the server would send each step. */
// biome-ignore format: a table
const taskDesigns: [RecordType, count: number, name: string][] = [
  [RecordType.DayLogin, 1, "登录%s天"],
  [RecordType.DayLogin, 2, "登录%s天"],
  [RecordType.DayLogin, 4, "登录%s天"],
  [RecordType.DayLogin, 6, "登录%s天"],
  [RecordType.DailyTask, 20, "完成%s个每日任务"],
  [RecordType.DailyTask, 40, "完成%s个每日任务"],
  [RecordType.GetHangReward, 6, "领取%s次挂机收益"],
  [RecordType.CopyTimes, 20, "通关或扫荡%s次副本"],
  [RecordType.SummonCount, 150, "召唤%s次"],
  [RecordType.OpenFlyBox, 15, "打开%s个飞舞宝箱"],
  [RecordType.ChapterPassTimes, 10, "击败%s次关卡首领"],
  [RecordType.GetBless, 3, "点亮%s次祝福"],
];

/** Of each kind. All tasks and the 10 tokens of the free pack together are enough for 70 draws in seven days. */
const TOKENS_PER_TASK = 5;

export const weekOfTasks = (...tokens: number[]) =>
  taskDesigns.map(([recordType, count, name], i): EventTask => {
    const id = i + 1;
    const reward = tokens.map((token) => itemAmount(token, TOKENS_PER_TASK));
    return { id, recordId: id, seq: 1, recordType, count, name, reward, sort: id };
  });
