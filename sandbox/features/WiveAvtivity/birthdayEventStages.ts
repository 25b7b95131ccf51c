import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { ModuleOpenConditionType } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAt } from "../../balance";
import { eventPrizes, type ResourceAmount } from "../../currenciesAndMaterials";
import { daysOfIncome, diamonds, type Gift, gift, openFromChapter } from "../Gift/giftFormat";

/** The event's window opens by itself when the player reaches these chapters. No other offer opens there. */
export const CHAPTERS_TO_OPEN = [73, 88, 96, 109];

/** From the day on which the event is unlocked. */
export const DAYS = 5;

/** `id` must be that of the daily task of the same kind, because the client shows that task's hint. */
type Task = [id: number, recordType: RecordType, count: number, name: string, where: ModuleName];

interface Stage {
  name: string;
  left: [figure: string, says: string];
  right: [figure: string, says: string];
  tasks: Task[];
  pays: ResourceAmount[];
  /** Offered from this stage on. */
  pack?: [
    name: string,
    desc: string,
    look: Partial<Gift>,
    price: 6 | 30,
    ...holds: Parameters<typeof daysOfIncome>[0][],
  ];
}

// biome-ignore format: a table
export const stages: Stage[] = [
  {
    name: "请柬",
    left: ["taxue", "师父要做寿，请柬还没送。"],
    right: ["jianke", "路上不太平，我先去开道。"],
    tasks: [[8, RecordType.MonsterCount, 200, "击败200只怪物", "mainWindow"], [9, RecordType.ChapterPassTimes, 2, "击败2次关卡首领", "mainWindow"]],
    pays: [diamonds(30), eventPrizes("skillTickets", 3)],
  },
  {
    name: "采办",
    left: ["shanke", "要买的东西写了一整页。"],
    right: ["qiangke", "旧装备先卖掉，银子就有了。"],
    tasks: [[4, RecordType.FurnaceSellEquip, 60, "出售60件装备", "mainWindow"], [10, RecordType.OpenFlyBox, 2, "打开2个飞舞宝箱", "mainWindow"]],
    pays: [diamonds(30), eventPrizes("mountFeed", 3)],
    pack: ["采办礼包", "缺什么，一次买齐", { bg: "jade", bgIcon: "basket" }, 6, "mountFeed", "ore"],
  },
  {
    name: "迎客",
    left: ["gunseng", "客人越来越多，缺人手。"],
    right: ["nvxia", "我去召几位帮手来。"],
    tasks: [[6, RecordType.SummonCount, 35, "召唤35次", "Summon"], [2, RecordType.GetHangReward, 2, "领取2次挂机收益", "HangUp"]],
    pays: [diamonds(40), eventPrizes("petTickets", 3)],
    pack: ["迎客礼包", "来者是客，先敬一杯", { bg: "cinnabar", bgIcon: "lanterns" }, 6, "petTickets", "skillTickets"],
  },
  {
    name: "献艺",
    left: ["chiyan", "寿宴上每人都要露一手。"],
    right: ["gongshou", "那我再练几遍，免得出丑。"],
    tasks: [[5, RecordType.AttrLevelEx, 20, "练功20次", "mainWindow"], [3, RecordType.FurnaceEquipTimes, 150, "炼制150件装备", "mainWindow"]],
    pays: [diamonds(40), eventPrizes("ore", 3)],
  },
  {
    name: "开宴",
    left: ["xianweng", "菜上桌了，就等你们。"],
    right: ["jinyi", "祝师父福寿绵长。"],
    tasks: [[7, RecordType.CopyTimes, 4, "通关或扫荡4次副本", "Copy"]],
    pays: [diamonds(60), eventPrizes("skillTickets", 3), eventPrizes("petTickets", 3)],
    pack: ["寿宴礼包", "人人有份，见者有礼", { bg: "gold", bgIcon: "gemChest" }, 30, "skillTickets", "petTickets"],
  },
];

const FIRST_RECORD = 73_000;

/**
 * `homologousMark` of a pack in the first stage. Numbers up to 18 belong to gifts that the client offers after certain
 * chapters.
 */
const FIRST_MARK = 19;
const markOf = (stageIndex: number) => FIRST_MARK + stageIndex;

export const t_Wive = Object.fromEntries(
  stages.map(({ name, left, right, tasks, pays, pack }, index) => [
    index + 1,
    {
      id: index + 1,
      mainName: name,
      mainIcon: `door_${index + 1}`,
      title: `title_${index + 1}`,
      desc: `desc_${index + 1}`,
      spine: `role/${left[0]}`,
      spine2: `role/${right[0]}`,
      dialogue: left[1],
      dialogue2: "",
      dialogue3: right[1],
      taskId: tasks.map(([id]) => id),
      stageReward: pays,
      homologousMark: pack ? markOf(index) : 0,
      /** The client counts down to the end of this day since the server's opening; from 1000 on, to the event's end. */
      closeTask: 1000,
    },
  ]),
);

export const t_WiveTask = Object.fromEntries(
  stages.flatMap(({ tasks }) =>
    tasks.map(([id, recordType, count, name, where]) => [
      id,
      { id, recordId: FIRST_RECORD + id, recordType, count, name, windowId: ModuleId[where].id },
    ]),
  ),
);

export const packs = stages.flatMap(({ pack }, index) => {
  if (!pack) return [];
  const [name, desc, giftOptions, price, ...holds] = pack;
  const days = price / 10 / holds.length;
  const reward = [diamonds(10 * price), ...holds.map((good) => daysOfIncome(good, days))];
  const lock = [
    ...openFromChapter(opensAt.stagedEvent).lock,
    { type: ModuleOpenConditionType.WiveStage, val: index + 1 },
  ];
  const mark = markOf(index);
  return gift(ActivityType.ResidentGift, 10 * mark + 1, name, price, reward, {
    desc,
    homologousMark: mark,
    lock,
    ...giftOptions,
  });
});
