/**
 * What the main tasks ask for. A feature gets its tasks by a line here, once its rules count the deed or answer the
 * measure: a task that nobody counts would end the line, and with it all that waits for it.
 */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GamePlayType } from "../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import {
  COMPANION_LEVELS,
  COPY_LEVELS,
  COPY_TICKETS,
  chapterAfter,
  chapterOfStep,
  copyChapter,
  dropsFrom,
  earned,
  FIRST_HOUR,
  FIRST_MOUNT_FLOOR,
  FURNACE_LEVELS,
  furnaceChapter,
  GRADES,
  gradeChapter,
  levelAt,
  type Material,
  MINUTES_A_DAY,
  minutesUntil,
  type Opening,
  opensAt,
  piecesUntil,
  rounded,
  stepAt,
  TASK_DEMAND,
  TOWER_FLOORS,
  towerChapter,
  trainingLevelAt,
} from "../../balance";
import { goods } from "../../catalogue";
import { onTimeAt } from "../Collection/treasures";
import { levelCopies } from "../Copy/copies";
import { elixirs } from "../Elixir/elixirs";

export interface Errand {
  recordType: RecordType;
  p1?: number;
  /** With "%s" for the target. */
  desc: string;
  /** Where a tap on the task leads; without one, home. */
  module?: ModuleName;
  /** The attribute at which the training points. */
  tag?: FightAttrType;
  /** The chapter whose win makes it possible. */
  from: number;
  /** The target for a player who has won so many chapters. */
  target(won: number): number;
  /** What is asked as the first task after `from`, to try what has just opened. */
  firstTry?: number;
  /** Each step is a large one: it is asked as soon as it is due, before what only waits for its turn. */
  isLargeStep?: boolean;
}

const SLOTS = 10;

/** The first pieces are fixed, and the last of them is there to be sold. */
const FIXED_PIECES = 4;

/** Large counts keep a digit more, or several tasks in a row would ask for the same. */
const count = (pieces: number) => rounded(pieces, pieces < 1000 ? 2 : 3);
const pieces = (won: number) => TASK_DEMAND * piecesUntil(won);

export const refining: Errand = {
  recordType: RecordType.FurnaceEquipTimes,
  desc: "炼制%s件装备",
  from: 0,
  target: (won) => count(Math.max(FIXED_PIECES, pieces(won))),
  firstTry: 1,
};

export const selling: Errand = {
  recordType: RecordType.FurnaceSellEquip,
  desc: "出售%s件装备",
  from: 0,
  target: (won) => count(Math.max(won, pieces(won) - SLOTS)),
};

const training = (attribute: FightAttrType, name: string): Errand => ({
  recordType: RecordType.AttrLevel,
  p1: attribute,
  tag: attribute,
  desc: `${name}练到%s级`,
  from: 0,
  // A new player has gold for two levels.
  target: (won) => Math.max(3, rounded(TASK_DEMAND * trainingLevelAt("long", won))),
});

/** The step of a ladder that a player on time had a while ago. */
const behind =
  (
    chapterOf: (step: number) => number,
    steps: number,
    from: number,
    demand = (_won: number) => TASK_DEMAND,
  ) =>
  (won: number) =>
    stepAt(chapterOf, steps, from + demand(won) * (won - from));
/** In the first hour who is late by a large step is much weaker. Later ones take a night, and may not be there yet. */
const largeSteps = (won: number) => (won > FIRST_HOUR ? 0.7 : 0.9);

/** The smallest summon, for which the task before it pays the first time. */
export const FIRST_SUMMON = 15;
/** The summon of magic equipment that its opening pays for. */
const MAGIC_BATCH = 10;

/** Tickets come from main tasks alone until the copies and the daily tasks are open. */
const summoning = (type: SummonType, name: string, tickets: Material, module: ModuleName): Errand => ({
  recordType: RecordType.SummonCount,
  p1: type,
  desc: `召唤${name}%s次`,
  module,
  from: dropsFrom(tickets),
  target(won) {
    const draws = won > opensAt.dailyTasks ? TASK_DEMAND * earned(tickets, 0, won) : 0;
    return FIRST_SUMMON * Math.max(1, Math.floor(draws / FIRST_SUMMON));
  },
  firstTry: FIRST_SUMMON,
});

const raising = (system: Opening, name: string, recordType: RecordType, module: ModuleName): Errand => ({
  recordType,
  desc: `${name}升到%s级`,
  module,
  from: opensAt[system],
  target: behind(chapterOfStep(system, COMPANION_LEVELS), COMPANION_LEVELS, opensAt[system]),
  firstTry: 2,
});

/** Its tasks ask for less: half of the feathers come from the offer boss, for which a short sitting has little time. */
const adorning = raising("backDecoration", "背饰", RecordType.BackLevelCount, "BackDecoration");

/** Each level takes a ticket, and a day has only so many, however strong the player is. */
const clearing = ({ id, name, module, opening }: (typeof levelCopies)[number]): Errand => ({
  recordType: RecordType.CopyLevel,
  p1: id,
  desc: `通关${name}难度%s`,
  module,
  from: opensAt[opening],
  target(won) {
    const days = Math.floor(minutesUntil(won) / MINUTES_A_DAY);
    const onTime = behind((level) => copyChapter(opening, level), COPY_LEVELS, opensAt[opening])(won);
    return Math.min(onTime, 1 + Math.floor(TASK_DEMAND * COPY_TICKETS * days));
  },
  firstTry: 1,
});

const climbing: Errand = {
  recordType: RecordType.GamePlayJoin,
  p1: GamePlayType.Tower,
  desc: "通关试炼塔第%s层",
  module: "Pata",
  from: opensAt.tower,
  target: behind(towerChapter, TOWER_FLOORS, opensAt.tower),
  firstTry: 1,
};

/** Ways to grow, asked in turn. */
export const growing: Errand[] = [
  training(FightAttrType.attack, "攻击"),
  training(FightAttrType.hp, "生命"),
  summoning(SummonType.Skill, "法术", "skillTickets", "Summon_Skill"),
  summoning(SummonType.Pet, "同伴", "petTickets", "Summon_Pet"),
  raising("mount", "坐骑", RecordType.MountLevel, "Mount"),
  raising("hiddenWeapon", "法宝", RecordType.HiddenWeaponsLevelCount, "HiddenWeapons"),
  { ...adorning, target: (won) => Math.round(TASK_DEMAND * adorning.target(won)) },
  ...levelCopies.map(clearing),
  {
    recordType: RecordType.ColletionLevelCount,
    desc: "宝物总等级达到%s级",
    module: "Collection",
    from: opensAt.treasures,
    target(won) {
      const { found, level } = onTimeAt(opensAt.treasures + TASK_DEMAND * (won - opensAt.treasures));
      // Who spends the first day's few coins on finds alone has no more than those.
      return won < chapterAfter(MINUTES_A_DAY) ? found : Math.ceil(TASK_DEMAND ** 2 * found * level);
    },
    firstTry: 1,
  },
  climbing,
  {
    recordType: RecordType.SummonCount,
    p1: SummonType.GodEquip,
    desc: "召唤仙器%s次",
    module: "Summon_GodEquip",
    from: opensAt.magicEquipment,
    target: (won) => Math.max(MAGIC_BATCH, Math.floor(TASK_DEMAND * earned("magicTickets", 0, won))),
    firstTry: MAGIC_BATCH,
  },
  {
    recordType: RecordType.WarriorSpiritCount,
    desc: "祈愿战魂%s次",
    module: "WarriorSpiritLottery",
    from: opensAt.spirits,
    // Half of them: the lanterns come with the days, and a quick player has had fewer of those.
    target: (won) => Math.max(1, rounded((TASK_DEMAND * earned("wishItems", opensAt.spirits, won)) / 2)),
    firstTry: 1,
  },
  {
    recordType: RecordType.FurnaceLevel,
    desc: "熔炉升到%s级",
    module: "StoveUpgradeView",
    from: furnaceChapter(2),
    target: behind(furnaceChapter, FURNACE_LEVELS, furnaceChapter(2), largeSteps),
    firstTry: 2,
    isLargeStep: true,
  },
  {
    recordType: RecordType.MainTaskLevel,
    desc: "境界升到第%s重",
    from: gradeChapter(2),
    target: behind(gradeChapter, GRADES, gradeChapter(2), largeSteps),
    firstTry: 2,
    isLargeStep: true,
  },
  {
    recordType: RecordType.PlayerLevel,
    desc: "等级达到%s级",
    from: opensAt.autoRefining,
    target: (won) => Math.round(TASK_DEMAND * levelAt(won)),
  },
];

const once = (
  opening: Opening,
  desc: string,
  errand: Pick<Errand, "recordType" | "p1" | "module">,
): Errand => ({
  ...{ ...errand, desc, from: opensAt[opening] },
  ...{ target: () => 1, firstTry: 1 },
});

/** What has no count of its own is known by what it takes. */
const spending = ({ code }: { code: number }) => ({ recordType: RecordType.ItemCost, p1: code });

/** What is asked for once, when it opens. */
export const tries: Errand[] = [
  once("dailyTasks", "完成%s个每日任务", { recordType: RecordType.DailyTask, module: "DailyTask" }),
  once("talents", "打通经脉%s次", {
    recordType: RecordType.GamePlayJoin,
    p1: GamePlayType.Talent,
    module: "Talent",
  }),
  once("elixirs", `服下%s颗${elixirs[0].name}`, { ...spending(elixirs[0]), module: "ElixirView" }),
  once("washing", "洗炼装备%s次", spending(goods.washStones)),
  once("breakthrough", "冲穴%s次", { ...spending(goods.essence), module: "PullThrough" }),
  {
    recordType: RecordType.ContractPray,
    desc: "祭旗%s次",
    module: "Contract",
    // After the task of its copy, which pays the points.
    from: opensAt.contract + 1,
    target: () => 1,
    firstTry: 1,
  },
  once("battleSpeed", "加速战斗%s次", { recordType: RecordType.BattleSpeedUp, module: "SpeedPrivilege" }),
  once("research", "开始修炼%s次", { recordType: RecordType.BeginResearchCount, module: "Research" }),
  // The floor that gives the first mount, before the line itself brings one.
  { ...climbing, from: Math.floor(towerChapter(FIRST_MOUNT_FLOOR)), firstTry: FIRST_MOUNT_FLOOR },
  {
    recordType: RecordType.CareerStage,
    desc: "职业进阶%s次",
    module: "Career",
    // A while after it opens, so that the level is there.
    from: opensAt.talents + 1,
    target: () => 1,
    firstTry: 1,
  },
  once("idle", "领取%s次挂机收益", { recordType: RecordType.GetHangReward, module: "HangUp" }),
];

export const winning: Errand = {
  recordType: RecordType.ChapterPass,
  desc: "通关%s",
  from: 0,
  target: (won) => won + 1,
};
