/** What the main tasks ask for, and how a feature words it in its `rows/errands.ts`. */
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import {
  FIRST_HOUR,
  firstDropChapter,
  incomeBetween,
  type Material,
  opensAt,
  piecesUntil,
  roundToSignificant,
  stepAt,
  TASK_DEMAND,
  type Unlockable,
} from "../../balance";

/**
 * Its feature's rules count the deed or answer the measure: a task that nobody counts would end the line, and with it
 * all that waits for it.
 */
export interface TaskTemplate {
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
  /** It is asked for that once, and is no way to grow. */
  isTry?: boolean;
  /** Each step is a large one: it is asked as soon as it is due, before what only waits for its turn. */
  isLargeStep?: boolean;
}

const SLOTS = 10;

/** The first pieces are fixed, and the last of them is there to be sold. */
const FIXED_PIECES = 4;

/** Large counts keep a digit more, or several tasks in a row would ask for the same. */
const count = (pieces: number) => roundToSignificant(pieces, pieces < 1000 ? 2 : 3);
const pieces = (won: number) => TASK_DEMAND * piecesUntil(won);

export const refining: TaskTemplate = {
  recordType: RecordType.FurnaceEquipTimes,
  desc: "炼制%s件装备",
  from: 0,
  target: (won) => count(Math.max(FIXED_PIECES, pieces(won))),
  firstTry: 1,
};

export const selling: TaskTemplate = {
  recordType: RecordType.FurnaceSellEquip,
  desc: "出售%s件装备",
  from: 0,
  target: (won) => count(Math.max(won, pieces(won) - SLOTS)),
};

export const winning: TaskTemplate = {
  recordType: RecordType.ChapterPass,
  desc: "通关%s",
  from: 0,
  target: (won) => won + 1,
};

/** The step of a ladder that a player on time had a while ago. */
export const delayedStep =
  (
    chapterOf: (step: number) => number,
    steps: number,
    from: number,
    demand = (_won: number) => TASK_DEMAND,
  ) =>
  (won: number) =>
    stepAt(chapterOf, steps, from + demand(won) * (won - from));

/** In the first hour who is late by a large step is much weaker. Later ones take a night, and may not be there yet. */
export const largeSteps = (won: number) => (won > FIRST_HOUR ? 0.7 : 0.9);

/** The smallest summon, for which the task before it pays the first time. */
export const FIRST_SUMMON = 15;

/** Tickets come from main tasks alone until the copies and the daily tasks are open. */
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

/** What is asked for once, when it opens. */
export const oneTimeTask = (
  opening: Unlockable,
  desc: string,
  errand: Pick<TaskTemplate, "recordType" | "p1" | "module">,
): TaskTemplate => ({
  ...errand,
  desc,
  from: opensAt[opening],
  target: () => 1,
  firstTry: 1,
  isTry: true,
});

/** What has no count of its own is known by what it takes. */
export const itemSpent = ({ code }: { code: number }) => ({ recordType: RecordType.ItemCost, p1: code });
