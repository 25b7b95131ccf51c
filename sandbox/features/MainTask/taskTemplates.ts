/** Features define theirs in `rows/mainTasks.ts`. */
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import {
  CHAPTERS_IN_FIRST_HOUR,
  CHAPTERS_TO_SHARE,
  chapterAtMinute,
  FIRST_DAY_PLAY_MINUTES,
  firstDropChapter,
  incomeBetween,
  type Material,
  MINUTES_A_DAY,
  minutesUntil,
  opensAt,
  piecesUntil,
  roundToSignificant,
  staminaPerMinute,
  stepAt,
  TASK_DEMAND,
  type Unlockable,
} from "../../balance";

/**
 * The feature's rules must count `recordType` or provide its measure: a task without progress would block all later
 * ones, and delay the features that they unlock.
 */
export interface TaskTemplate {
  recordType: RecordType;
  p1?: number;
  /** With "%s" for the target. */
  desc: string;
  /**
   * For targets that aren't shown as plain numbers, such as a class and stars: the target as the feature's screen
   * writes it. The task then shows no progress.
   */
  nameOf?(target: number): string;
  /** Opened by a tap on the task; by default the home screen. */
  module?: ModuleName;
  /** The attribute at which the training screen then points. */
  tag?: FightAttrType;
  /** Number of chapters that the player must have won. */
  from: number;
  target(chaptersWon: number): number;
  /** Target of the first task, with which the player tries the new feature. */
  firstTry?: number;
  /** Appears only once. */
  isTry?: boolean;
  /**
   * An upgrade with few but large steps: that of the furnace or the grade. Only tasks for untried features are
   * preferred to it.
   */
  isLargeStep?: boolean;
}

export const describeTask = ({ desc, nameOf }: TaskTemplate, target: number) =>
  nameOf ? desc.replace("%s", nameOf(target)) : desc;

/**
 * Many main tasks ask only for what a typical player could already afford this many days earlier. Players who play on
 * after the first session win the second day's chapters on the first evening, and would otherwise have to wait for the
 * next day's income.
 */
const DELAY_DAYS = 2;
const delayedChapter = (won: number) => chapterAtMinute(minutesUntil(won) - DELAY_DAYS * MINUTES_A_DAY);

/** Upgrade tasks ask only for what the income up to this chapter can pay. `from`: the chapter that unlocks it. */
export const taskIncomeChapter = (won: number, from: number) =>
  Math.min(won, Math.max(from + CHAPTERS_TO_SHARE, delayedChapter(won)));

const SLOTS = 10;

/** As many as the furnace's `FIRST_PIECES`: the last one is meant to be sold, so the player must get that far. */
const FIXED_PIECES = 4;

/** Large numbers keep one more digit; otherwise several tasks in a row would have the same target. */
const roundTarget = (pieces: number) => roundToSignificant(pieces, pieces < 1000 ? 2 : 3);
const plannedPieces = (won: number) => TASK_DEMAND * piecesUntil(won);

const afterFirstSession = chapterAtMinute(FIRST_DAY_PLAY_MINUTES);
/**
 * Minimum increase of the target from one task to the next, while the targets are lower than planned (see
 * `nextPieces`). With a smaller one, players who don't pause would finish these tasks at once.
 */
const PIECES_PER_TASK = 7.5 * staminaPerMinute;

/**
 * Target of the next task to make or sell equipment, after the target `before`. For some chapters after the first
 * session it is lower than planned: the plan assumes that the player has paused for a night and regained stamina.
 */
export function nextPieces(template: TaskTemplate, won: number, before: number) {
  const planned = template.target(won);
  if (won <= afterFirstSession) return planned;
  const delayed = template.target(Math.max(afterFirstSession, delayedChapter(won)));
  return Math.min(planned, Math.max(roundTarget(before + PIECES_PER_TASK), delayed));
}

export const refining: TaskTemplate = {
  recordType: RecordType.FurnaceEquipTimes,
  desc: "炼制%s件装备",
  from: 0,
  target: (won) => roundTarget(Math.max(FIXED_PIECES, plannedPieces(won))),
  firstTry: 1,
};

export const selling: TaskTemplate = {
  recordType: RecordType.FurnaceSellEquip,
  desc: "出售%s件装备",
  from: 0,
  target: (won) => roundTarget(Math.max(won, plannedPieces(won) - SLOTS)),
};

export const winning: TaskTemplate = {
  recordType: RecordType.ChapterPass,
  desc: "通关%s",
  from: 0,
  target: (won) => won + 1,
};

/**
 * The target is the step, such as an upgrade level or a tower floor, that a player with normal progress had already
 * reached some chapters before.
 */
export const delayedStep =
  (
    chapterOf: (step: number) => number,
    steps: number,
    from: number,
    demand = (_won: number) => TASK_DEMAND,
  ) =>
  (won: number) =>
    stepAt(chapterOf, steps, from + demand(won) * (won - from));

/**
 * Share of the normal progress. After the first hour the furnace's upgrades take longer and longer, in the end a whole
 * night.
 */
export const largeStepDemand = (won: number) => (won > CHAPTERS_IN_FIRST_HOUR ? 0.7 : 0.9);

/** The smallest batch of skills or pets. */
export const FIRST_SUMMON = 15;

/**
 * Until daily tasks are unlocked, the target is the smallest batch, because main tasks give nearly all tickets until
 * then.
 */
export const summoning = (
  type: SummonType,
  name: string,
  tickets: Material,
  module: ModuleName,
): TaskTemplate => ({
  recordType: RecordType.SummonCount,
  p1: type,
  desc: `召唤${name}%s次`,
  module,
  from: firstDropChapter(tickets),
  target(won) {
    const draws = won > opensAt.dailyTasks ? TASK_DEMAND * incomeBetween(tickets, 0, won) : 0;
    return FIRST_SUMMON * Math.max(1, Math.floor(draws / FIRST_SUMMON));
  },
  firstTry: FIRST_SUMMON,
});

export const oneTimeTask = (
  opening: Unlockable,
  desc: string,
  template: Pick<TaskTemplate, "recordType" | "p1" | "module">,
): TaskTemplate => ({
  ...template,
  desc,
  from: opensAt[opening],
  target: () => 1,
  firstTry: 1,
  isTry: true,
});

/** For an action that has no counter of its own. */
export const itemSpent = ({ code }: { code: number }) => ({ recordType: RecordType.ItemCost, p1: code });
