/*
 * Generates the main tasks, three for each chapter: one to try something new or to make or sell
 * equipment, one for growth, and one to win the chapter. The features' templates supply the texts
 * and targets, `prizesByChapter` the special rewards. `lastUses` and `pieces` carry over from one
 * task to the next, so the chapters must be built in ascending order and each task only once. Ids
 * are assigned at the end, from the position in the list.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { CHAPTERS, DIAMONDS, goldPerTask, oneTo, opensAt, staminaPerTask } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { prizesByChapter } from "../chapterPrizes";
import { describeTask, nextPieces, refining, selling, type TaskTemplate, winning } from "../taskTemplates";

const FIRST_RECORD = 10_000;
const TICKETS = 5;

const prizes = await prizesByChapter();
const templates = (await rowsFromFeatures<TaskTemplate>("mainTasks")).sort((a, b) => a.from - b.from);
const tries = templates.filter(({ isTry }) => isTry);
/** Repeated with rising targets. */
const growthTemplates = templates.filter(({ isTry }) => !isTry);

const lastUses = new Map<TaskTemplate, { won: number; count: number }>();

function createTask(template: TaskTemplate, won: number, count = template.target(won)) {
  // Noted for every task, first tries included, because `secondTask` reads from it what was asked
  // last and when.
  lastUses.set(template, { won, count });
  const { recordType, p1 = 0, tag, nameOf, module = "mainWindow" } = template;
  const desc = describeTask(template, count);
  // 1: the text doesn't show the progress in brackets.
  const bracket = nameOf || recordType === RecordType.ChapterPass ? 1 : 0;
  return { recordType, p1, count, desc, bracket, windowId: ModuleId[module].id, ...(tag && { tag }) };
}

/** Target of the latest task to make or sell equipment. */
let pieces = 0;

function firstTask(won: number) {
  // One-time tasks are found only here, in the chapter that equals their `from`, and `find` takes
  // just the first match. So each needs a whole number and a chapter of its own.
  const untried = [refining, ...tries, ...growthTemplates].find(
    ({ from, firstTry }) => firstTry && from === won,
  );
  if (untried) return createTask(untried, won, untried.firstTry);
  const template = won % 2 ? refining : selling;
  pieces = nextPieces(template, won, pieces);
  return createTask(template, won, pieces);
}

function secondTask(won: number) {
  const open = growthTemplates.filter(({ from }) => from <= won);
  // Catches growth templates whose first try found no room in `firstTask`.
  const untried = open.find((template) => template.firstTry && !lastUses.has(template));
  if (untried) return createTask(untried, won, untried.firstTry);
  const lastUsed = (template: TaskTemplate) => lastUses.get(template)?.won ?? template.from - 1;
  // Only templates whose target has risen since their last use qualify. Large steps go first, then
  // the one unused for longest: last uses at 12 and 9 chapters won put the second in front.
  const [next] = open
    .filter((template) => template.target(won) > (lastUses.get(template)?.count ?? 0))
    .sort((a, b) => Number(!!b.isLargeStep) - Number(!!a.isLargeStep) || lastUsed(a) - lastUsed(b));
  return createTask(next ?? refining, won);
}

function secondReward(won: number) {
  // Tickets alternate with stamina: 5 chapters won give skill tickets, 7 pet tickets, 6 and 8
  // stamina. Before the feature's chapter has passed, stamina takes their place.
  if (won % 4 === 1 && won > opensAt.skills) return amountOf("skillTickets", TICKETS);
  if (won % 4 === 3 && won > opensAt.pets) return amountOf("petTickets", TICKETS);
  return amountOf("stamina", staminaPerTask);
}

/**
 * The very last main task pays nothing: as soon as it is done, the task bar is hidden, so the player couldn't claim a
 * reward.
 */
const winReward = (chapter: number) =>
  chapter === CHAPTERS ? [] : (prizes.get(chapter) ?? [amountOf("diamonds", DIAMONDS.chapter)]);

export default table({
  key: "id",
  // Gives the message for a faulty row and false for a good one. `!(count >= 1)` also catches NaN,
  // which `count < 1` would let through.
  check: ({ desc, count, bracket }) =>
    (!(bracket || desc.includes("%s")) || !(count >= 1)) &&
    'a task needs a `count` of at least 1, and "%s" for it in `desc`',
  rows: oneTo(CHAPTERS)
    .flatMap((chapter) => [
      { ...firstTask(chapter - 1), reward: [amountOf("gold", goldPerTask(chapter))] },
      { ...secondTask(chapter - 1), reward: [secondReward(chapter - 1)] },
      { ...createTask(winning, chapter - 1), reward: winReward(chapter) },
    ])
    .map((task, i) => ({ id: i + 1, recordId: FIRST_RECORD + i + 1, ...task })),
});
