/** Templates of the main tasks. Features define theirs in `rows/mainTasks.ts`. */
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
 * A template for main tasks. The feature's rules must count `recordType` or provide its measure: a task without
 * progress would block all later ones, and delay the features that they unlock.
 */
export interface TaskTemplate {
  recordType: RecordType;
  p1?: number;
  /** The task's text, with "%s" for the target. */
  desc: string;
  /**
   * For targets that the feature's screen doesn't show as plain numbers, such as a class and stars: returns the target
   * as that screen writes it. The task then shows no progress.
   */
  nameOf?(target: number): string;
  /** The screen that a tap on the task opens; by default the home screen. */
  module?: ModuleName;
  /** The attribute at which the training screen points when the task has opened it. */
  tag?: FightAttrType;
  /** Number of chapters that the player must have won before the task can appear. */
  from: number;
  /** Returns the main task's target for a player who has won this many chapters. */
  target(won: number): number;
  /** Target of the first task from this template, with which the player tries the new feature. */
  firstTry?: number;
  /** Whether the task appears only once, to try a feature, and isn't repeated with higher targets. */
  isTry?: boolean;
  /**
   * Whether the task is about an upgrade with few but large steps: that of the furnace or the grade. If such a task can
   * ask for a higher target than last time, it is chosen before other tasks.
   */
  isLargeStep?: boolean;
}

/**
 * Main tasks only ask for what a typical player could already afford this many days earlier. Players who play on after
 * the first session win the second day's chapters on the first evening, and would otherwise have to wait for the next
 * day's income.
 */
const DELAY_DAYS = 2;
const delayedChapter = (won: number) => chapterAtMinute(minutesUntil(won) - DELAY_DAYS * MINUTES_A_DAY);

/**
 * Main tasks about upgrades, such as "raise a mount to level X", ask only for what the income up to a certain chapter
 * can pay. Returns this chapter for a player who has won `won` chapters: the one that a typical player had reached
 * `DELAY_DAYS` earlier, but at least `CHAPTERS_TO_SHARE` after `from`, the chapter that unlocks the income.
 */
export const taskIncomeChapter = (won: number, from: number) =>
  Math.min(won, Math.max(from + CHAPTERS_TO_SHARE, delayedChapter(won)));

const SLOTS = 10;

/**
 * Number of a new player's first pieces of equipment, which are the same for everybody: three to wear, and one to sell.
 * Tasks to make equipment ask for at least this many, so that the player gets the one to sell; only the very first task
 * asks for less.
 */
const FIXED_PIECES = 4;

/**
 * Rounds the number of pieces of equipment that a task asks for. Large numbers keep one more digit; otherwise several
 * tasks in a row would have the same target.
 */
const roundTarget = (pieces: number) => roundToSignificant(pieces, pieces < 1000 ? 2 : 3);
const plannedPieces = (won: number) => TASK_DEMAND * piecesUntil(won);

/** Number of chapters that a player with normal progress has won after the first session. */
const afterFirstSession = chapterAtMinute(FIRST_DAY_PLAY_MINUTES);
/**
 * Minimum increase of the target from one main task about equipment to the next, while the targets are lower than
 * planned (see `nextPieces`). A player makes this many pieces in 7.5 minutes. With a smaller increase, players who go
 * on after the first session would finish these tasks at once, and then be held up by each boss for a quarter of an
 * hour.
 */
const PIECES_PER_TASK = 7.5 * staminaPerMinute;

/**
 * Returns the target of the next main task about making or selling equipment. `before` is the target of the previous
 * one. For some chapters after the first session the target is lower than planned: the plan assumes that the player has
 * paused for a night and regained stamina, but some players go on without a pause.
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
 * Returns a function that calculates a task's target from the last chapter won: the upgrade level that a player with
 * normal progress had already reached some chapters before.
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
 * Share of the normal progress that tasks about large upgrades demand. After the first hour such upgrades take
 * longer and longer, in the end a whole night, so these tasks demand less.
 */
export const largeStepDemand = (won: number) => (won > CHAPTERS_IN_FIRST_HOUR ? 0.7 : 0.9);

/** Smallest number of skills or pets that can be summoned at once. Main tasks pay the tickets for the first summon. */
export const FIRST_SUMMON = 15;

/**
 * Creates the template of a main task to summon. Until daily tasks are unlocked, the target is the smallest batch,
 * because at first only main tasks give the tickets.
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

/** A task that appears only once, when its feature is unlocked. */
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

/** The task condition for an action that has no counter of its own: counts the item that the action consumes. */
export const itemSpent = ({ code }: { code: number }) => ({ recordType: RecordType.ItemCost, p1: code });
