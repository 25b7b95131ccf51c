/*
 * Describes the test commands as data: for each `TestType` a title, a help text and the parameters
 * with their labels and defaults. `testCommand` turns a plain list of fields into the numbered
 * members `parme1`, `parme2` and so on, while `unlabelled` and `GENERAL` supply the trailing
 * fields that many commands have in common. The table is partial by its type, so a reader must
 * expect a `TestType` without an entry.
 */
import { TestType } from "./TestType";

/** The name may be empty; the value is the default. */
type Field = [name: string, value: number | string];

/** `desc` is the title, `text` the help. */
export type TestCommand = { desc: string; text: string } & {
  /**
   * The number is the position of the field, from 1. The members are optional because commands
   * differ in how many they take: `RoleLevel` has only `parme1`, `AddRas` has all five.
   */
  [Key in `parme${1 | 2 | 3 | 4 | 5}`]?: { name: string; value: number | string };
};

/**
 * Pass the fields in the order of the command's parameters, at most five: a sixth would become
 * `parme6`, which `TestCommand` doesn't know and the compiler wouldn't report here. Without fields
 * the result has just `desc` and `text`.
 */
export function testCommand(desc: string, text: string, ...fields: Field[]): TestCommand {
  // Positions count from 0 and members from 1, so for `Equip` the field at index 1, with the
  // default 20101, becomes `parme2`. Each call makes new objects, so commands that share `GENERAL`
  // don't share their parameters.
  const parameters = fields.map(([name, value], i) => [`parme${i + 1}`, { name, value }]);
  // A default keeps its type, so the quoted "99999999" of `AddRas` stays a string while its other
  // defaults are numbers.
  return { desc, text, ...Object.fromEntries(parameters) };
}

/**
 * Fields without a label: all default to 0 except the last, which is an empty string.
 * `unlabelled(3)` gives 0, 0 and "", so `Mail`, which has one field of its own, ends with "" in
 * `parme4`. A count of 1 gives just the empty string.
 */
const unlabelled = (count: number) =>
  Array.from({ length: count }, (_, i): Field => ["", i < count - 1 ? 0 : ""]);

/**
 * The same pattern as `unlabelled(3)`, but with labels. It follows one field of the command's own,
 * so these three become `parme2` to `parme4`.
 */
const GENERAL: Field[] = [
  ["参数", 0],
  ["param3", 0],
  ["paramStr", ""],
];

// biome-ignore format: a table
export const TestTypeDict: { [Type in TestType]?: TestCommand } = {
  [TestType.AddRas]: testCommand("添加资源", "2金币3物品,资源code为1:金币,2钻石", ["资源类型", 3], ["资源code", 5000], ["资源数量", 1], ["", 0], ["金钱数量", "99999999"]),
  [TestType.Mail]: testCommand("邮件", "1每日邮件2添加没有道具的邮件3添加有内容邮件4清空邮件", ["邮件类型", 1], ...unlabelled(3)),
  [TestType.Bag]: testCommand("背包", "1清空背包 4清空货币 类型为货币类型 5清空指定道具 类型为道具id", ["操作类型", 1], ["类型", 1], ...unlabelled(2)),
  [TestType.ServerSpeedup]: testCommand("加速服务器时间", "1 小时 2分钟\u30003秒 4时间戳 5当天23点59分", ["操作类型", 1], ["秒", 1], ["分钟", 1], ["小时", 1]),
  [TestType.SaveServerTime]: testCommand("保存服务器时间", "类型 1保存(重启也以这个时间点继续) 2清除", ["类型", 1], ...unlabelled(3)),
  [TestType.UpdateOpenDt]: testCommand("修改开服时间", "当前开服第几天(需要重启)", ["值", 0], ...unlabelled(3)),
  [TestType.Activity]: testCommand("活动", "活动内部调试\u3000", ["活动类型", 1], ["param2", 1], ["param3", 0], ["paramStr", ""]),
  [TestType.Copy]: testCommand("副本", "类型 1 重置副本每日刷新数据, 类型 2 修改难度 parme2：type, parme3：level", ["类型", 1], ...GENERAL),
  [TestType.Task]: testCommand("主线任务", "跳到对应任务id", ["任务id", 1], ...GENERAL),
  [TestType.Chapters]: testCommand("推图", "跳到关卡id  需要重登", ["关卡id", 1], ...GENERAL),
  [TestType.Mine]: testCommand("密道", "0重置新手数据，其他密道深度", ["矿山深度", 1], ...GENERAL),
  [TestType.Recharge]: testCommand("充值", "参数1(类型 0充值 其它对应购买类型) rmb(金额)", ["类型", 0], ["rmb", 30], ["额外钻石数量", 88], ["礼包信息", "0_1_1__30_"]),
  [TestType.AddAttr]: testCommand("增加属性", "类型 属性类型 value 增加值", ["类型", 1], ["value", 30], ...unlabelled(2)),
  [TestType.Guild]: testCommand("帮派", "1增加公会经验  2清除冷却时间 3重置远征次数", ["类型", 0], ["value", 30], ...unlabelled(2)),
  [TestType.FlyBox]: testCommand("飞舞宝箱", "1改变在线时间 2生成指定箱子", ["类型", 1], ["箱子类型", 1], ...unlabelled(2)),
  [TestType.PrintAttr]: testCommand("打印属性", "打印属性", ["类型", 1], ["箱子类型", 1], ...unlabelled(2)),
  [TestType.PrintSummon]: testCommand("打印召唤概率", "召唤类型1装备 2技能 3宠物 等级0升级 其他指定等级  ", ["召唤类型", 2], ["等级", 1], ["数量", 100], ["", ""]),
  [TestType.RunChampionship]: testCommand("追逐战", "改变状态 1比赛  0休息 2 10秒内机器人加米数  3修改米数", ["状态", 1], ["", 1], ["", 100], ["", ""]),
  [TestType.RoleAttrLevel]: testCommand("属性等级", "属性等级 ", ["属性id", 1], ["等级", 1], ["", 100], ["", ""]),
  [TestType.Tower]: testCommand("后山禁地", "跳到层数  ", ["层数", 1], ...GENERAL),
  [TestType.Chat]: testCommand("聊天", "1禁言 0解除  ", ["类型", 1], ["0", 0], ["param3", 0], ["paramStr", ""]),
  [TestType.Arena]: testCommand("武林大会", "0结算期 1战斗期 2日奖励结算 3赛季奖励结算 4清除购买次数 5清空竞技场数据", ["类型", 1], ["", 1], ["", 100], ["", ""]),
  [TestType.Equip]: testCommand("装备", "类型1 parme1：装备id", ["类型", 1], ["装备id", 20101]),
  [TestType.RoleLevel]: testCommand("主角等级", "主角等级", ["等级", 1]),
  [TestType.ChapterAddTime]: testCommand("挂机增加时长", "挂机增加时长", ["时间（秒）", 60]),
  [TestType.GuildBossLimitStatus]: testCommand("公会限时Boss", "类型 0 一分钟后开始 类型 1 公会成员一键报名", ["类型", 0]),
  [TestType.DropResult]: testCommand("Drop掉落打印", "dropId 打印", ["dropId", 70001], ["数量", 1]),
  [TestType.GuildBossBoxAdd]: testCommand("试炼之地增加宝箱", "试炼之地增加宝箱", ["宝箱id", 1], ["数量", 1]),
  [TestType.FurnaceLevelUp]: testCommand("熔炉升级", "熔炉升级", ["等级", 30]),
  [TestType.DeletePlayer]: testCommand("删号相关", "1删除角色（ID为0表示当前角色）2找回角色", ["类型", 1], ["玩家ID", 0]),
  [TestType.CrossQualifying]: testCommand("跨服排位赛", "类型1：增加挑战次数 类型2：修改段位 类型3：修改分数 ", ["类型", 1], ["值", ""]),
  [TestType.BossReward]: testCommand("Boss悬赏", "增加挑战次数", ["次数", 1]),
  [TestType.ModifyPlayer]: testCommand("玩家相关", "1头衔等级", ["类型", 1], ["数值", 1]),
  [TestType.RecruitTest]: testCommand("祈福活动抽奖测试", "类型1：抽奖不出道具只打印 参数1：抽奖类型(祈福1：65 祈福2:66) 参数2：次数", ["类型", 1], ["参数1", 65]),
  [TestType.WiveStage]: testCommand("庆典活动修改阶段", "阶段", ["阶段", 1]),
  [TestType.EggLottery]: testCommand("砸蛋抽奖", "类型1：修改当前层数", ["类型", 1], ["参数1", 1]),
  [TestType.TaskAssistant]: testCommand("任务助手", "类型1：消耗道具 参数1：道具code 参数2：道具数量", ["类型", 1], ["参数1", 5000], ["参数2", 1]),
  [TestType.FishGame]: testCommand("钓鱼玩法", "1:结算排行榜，2打印概率， 3打印鱼的星级概率", ["类型", 1], ["等级", 1], ["鱼饵类型", 0], ["钓点", ""]),
  [TestType.ParkingAddTime]: testCommand("洞天加速时间", "加速分钟", ["分钟", 1]),
  [TestType.KoiDraw]: testCommand("锦鲤连线", "1:领取连线次数奖励（参数1：奖励id）", ["类型", 1], ["参数1", 1]),
  [TestType.BatchAddItem]: testCommand("批量加物品", "1：批量添加物品（参数1：物品类型），2：添加所有物品", ["类型", 1], ["参数1", 1], ["参数2", 1], ["参数3", ""]),
  [TestType.Summon]: testCommand("召唤修改等级", "类型1：装备，类型2：技能，类型3：宠物，类型4：仙器", ["类型", 2], ["等级", 1]),
};
