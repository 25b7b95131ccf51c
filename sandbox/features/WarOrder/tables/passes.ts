/*
 * Reshapes the pass definitions into the tables the client reads, one export per table. Every
 * table has the round as its outer key; beneath it lies either the description of the pass or its
 * steps or tasks. The progress passes and the tower pass share one layout for steps, while the
 * task passes use another and also have a table of tasks. Prices and rewards come from the
 * definitions that the rules use too, so both sides agree.
 */
import { byPosition } from "../../../table";
import {
  EXPERIENCE_PER_LEVEL,
  type FamilyName,
  type PassEdition,
  progressPasses,
  taskPasses,
  towerPass,
} from "../passes";

/** The client's tables list prices and rewards by round. In the sandbox each pass has only this round. */
const ROUND = 1;

/**
 * `name` is always the bare title, and only `showName1` takes the second argument, which `rounds`
 * uses to put the family's name in front.
 */
const roundOf = ({ title, condition, price }: PassEdition, name = title) => ({
  [ROUND]: { name: title, showName1: name, condition, price, newPrice: 0 },
});

const rounds = (family: FamilyName) => {
  const { name, editions } = progressPasses[family];
  return editions.map((edition) => roundOf(edition, `${name}${edition.title}`));
};

/**
 * The threshold becomes `chapter` in every family, even where it counts levels or floors. The rows
 * are keyed by their position, not by the threshold.
 */
const levelsOf = ({ steps }: PassEdition) => ({
  [ROUND]: byPosition(steps.map(({ at, ...rewards }) => ({ chapter: at, ...rewards }))),
});
const levels = (family: FamilyName) => progressPasses[family].editions.map(levelsOf);

/**
 * Destructuring goes by position, so the order of the editions decides which table each one fills.
 * An additional edition needs another name here and in the levels below, or it is left out without
 * an error.
 */
export const [t_ChapterWarOrder, t_ChapterWarOrder2, t_ChapterWarOrder3] = rounds("t_ChapterWarOrder");
export const [t_ChapterWarOrderLevel, t_ChapterWarOrderLevel2, t_ChapterWarOrderLevel3] =
  levels("t_ChapterWarOrder");

export const [t_LevelWarOrder, t_LevelWarOrder2, t_LevelWarOrder3, t_LevelWarOrder4] =
  rounds("t_LevelWarOrder");
export const [t_LevelWarOrderLevel, t_LevelWarOrderLevel2, t_LevelWarOrderLevel3, t_LevelWarOrderLevel4] =
  levels("t_LevelWarOrder");

export const [t_FurnaceWarOrder, t_FurnaceWarOrder2, t_FurnaceWarOrder3] = rounds("t_FurnaceWarOrder");
export const [t_FurnaceWarOrderLevel, t_FurnaceWarOrderLevel2, t_FurnaceWarOrderLevel3] =
  levels("t_FurnaceWarOrder");

export const [t_CollectionWarOrder, t_CollectionWarOrder2, t_CollectionWarOrder3] =
  rounds("t_CollectionWarOrder");
export const [t_CollectionWarOrderLevel, t_CollectionWarOrderLevel2, t_CollectionWarOrderLevel3] =
  levels("t_CollectionWarOrder");

export const [t_ContractPassWarOrder, t_ContractPassWarOrder2, t_ContractPassWarOrder3] =
  rounds("t_ContractPassWarOrder");
export const [t_ContractPassWarOrderLevel, t_ContractPassWarOrderLevel2, t_ContractPassWarOrderLevel3] =
  levels("t_ContractPassWarOrder");

export const [t_WarriorSpiritPass, t_WarriorSpiritPass2, t_WarriorSpiritPass3] =
  rounds("t_WarriorSpiritPass");
export const [t_WarriorSpiritPassLevel, t_WarriorSpiritPassLevel2, t_WarriorSpiritPassLevel3] =
  levels("t_WarriorSpiritPass");

/** For the window that sells the premium track. */
const roundWithOfferTexts = (edition: PassEdition, desc: string, desc1: string) => ({
  [ROUND]: { ...roundOf(edition)[ROUND], desc, desc1 },
});

/**
 * The text quotes the first threshold as the interval between rewards, so it fits while the steps
 * are evenly spaced. The steps must not be empty.
 */
export const t_TowerWarOrder = roundWithOfferTexts(
  towerPass,
  `每登上${towerPass.steps[0].at}层`,
  "多得一份厚礼",
);
export const t_TowerWarOrderLevel = levelsOf(towerPass);

/**
 * Exactly two task passes get tables, and their order decides which one is `t_WarOrder` and which
 * `t_WarOrder2`.
 */
const [first, second] = taskPasses;
/**
 * Keyed by threshold instead of position: a step at 5 is found under 5, with `level` 5. Every
 * level costs the same experience, the constant that the rules divide by.
 */
const byLevel = ({ steps }: PassEdition) => ({
  [ROUND]: Object.fromEntries(
    steps.map(({ at, ...rewards }) => [at, { level: at, exp: EXPERIENCE_PER_LEVEL, ...rewards }]),
  ),
});
/**
 * Keyed by `recordId`, the id under which the rules claim a task. It has to be unique within a
 * pass, because a later duplicate would replace the earlier row.
 */
const byRecord = ({ tasks }: typeof first) => ({
  [ROUND]: Object.fromEntries(tasks.map((task) => [task.recordId, task])),
});

export const t_WarOrder = roundWithOfferTexts(first, "每一级多得一份厚礼", "每天多两个任务");
export const t_WarOrderLevel = byLevel(first);
export const t_WarOrderTask = byRecord(first);
export const t_WarOrder2 = roundWithOfferTexts(second, "每一级多得一份厚礼", "每天多两个任务");
export const t_WarOrderLevel2 = byLevel(second);
export const t_WarOrderTask2 = byRecord(second);
