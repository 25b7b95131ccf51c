/*
 * Runs the daily tasks, the points they give and the chests that open at certain points. Claiming
 * a task marks its goal record and adds its points to the stored state, from which the chests that
 * can be opened are derived. At the start of a new day, whatever is still unclaimed is mailed
 * before records, points and opened chests are reset. Tasks of events join the ordinary ones while
 * their event is running, and `settleTasks` lets the event's end pay them out.
 */
import {
  ActivityType,
  claimable,
  dayNumber,
  goalRecords,
  grant,
  increaseCounter,
  isOpen,
  markClaimed,
  measure,
  mergeAmounts,
  type Player,
  refuse,
  requireOpen,
  restartGoals,
  rules,
  showReward,
  storedState,
} from "#rules";
import { TaskCategory } from "../../../src/GamePackage/Configs/GameDefType/TaskCategory";
import { opensAt } from "../../balance";
import { amountOf, dailyPay } from "../../currenciesAndMaterials";
import type { ActivityTypeName } from "../Activity/event";
import { eventStart, isRunning } from "../Activity/runningEvents";
import { sendMail } from "../Email/rules";
import { claimMainTask } from "../MainTask/rules";
import { achievable } from "../PlayerRole/training";
import { DAY_OVER } from "./rows/t_Mail";

/**
 * `opened` holds the ids of the chests already claimed today. It is reset together with `points`,
 * as chests are judged by both.
 */
const dailyTaskState = storedState("DailyTask", () => ({
  points: 0,
  opened: [] as number[],
  /** In ms. Unknown in the state of an older version. */
  restartedAt: undefined as number | undefined,
}));

const taskDataOf = (player: Player) => ({
  [TaskCategory.Daily]: { category: TaskCategory.Daily, records: goalRecords(player, "TaskDaily") },
});

/**
 * Lists opened chests as pairs with the value 1; the others are absent.
 */
const activityOf = (player: Player) => ({
  activeValue: dailyTaskState(player).points,
  reward: dailyTaskState(player).opened.map((key) => ({ key, value: 1 })),
});

/** In a chest, in addition to the table's `reward`. */
function chapterMaterials(player: Player) {
  const chests = player.rows("t_TaskDailyBox");
  const shown = chests.flatMap(({ reward }) => reward);
  // Needed for its code alone: diamonds are left out of the additional materials.
  const diamonds = amountOf("diamonds", 0);
  // Players who haven't passed the chapter that opens the daily tasks are paid as if they had.
  const chapter = Math.max(opensAt.dailyTasks, measure(player, "ChapterPass"));
  return dailyPay("dailyTasks", chapter)
    .filter(({ code }) => code !== diamonds.code)
    .map((resource) => {
      // What the day should pay beyond the amount in the table, split evenly. With 100 due, 10
      // shown and 3 chests, each chest adds 30. A result of zero or less is dropped below.
      const beyond = resource.amount - (shown.find(({ code }) => code === resource.code)?.amount ?? 0);
      return { ...resource, amount: Math.round(beyond / chests.length) };
    })
    .filter(({ amount }) => amount > 0);
}

/**
 * Ordinary tasks have no `activeType`; the others count while their event is running.
 */
const tasksOf = (player: Player) =>
  player
    .rows("t_TaskDaily")
    .filter(
      ({ activeType }) => !activeType || isRunning(player, ActivityType[activeType] as ActivityTypeName),
    );

function finishedTasks(player: Player) {
  const waiting = claimable(player, "TaskDaily");
  return tasksOf(player).filter(({ recordId }) => waiting.includes(recordId));
}

/**
 * Takes the points as a parameter, because the daily mail asks about a total that is never stored.
 * Reaching a chest's points exactly is enough.
 */
const chestsAt = (player: Player, points: number) =>
  player
    .rows("t_TaskDailyBox")
    .filter(({ id, point }) => point <= points && !dailyTaskState(player).opened.includes(id));

const contentsOf = (player: Player, chests: readonly Tables["t_TaskDailyBox"][]) =>
  chests.flatMap(({ reward }) => [...reward, ...chapterMaterials(player)]);

/** Doesn't grant the rewards. */
function settle(player: Player, tasks: readonly Tables["t_TaskDaily"][]) {
  for (const { recordId, activeValue } of tasks) {
    markClaimed(player, "TaskDaily", recordId);
    dailyTaskState(player).points += activeValue;
  }
}

function claimDailyTasks(player: Player) {
  requireOpen(player, "DailyTask");
  const tasks = finishedTasks(player);
  if (tasks.length === 0) refuse("Task_NoRewardCanReceived");
  // From here on the tasks are no longer claimable, so repeating the request can't pay them twice.
  settle(player, tasks);
  grant(player, mergeAmounts(tasks.flatMap(({ reward }) => reward)), "Task_GetTaskReward");
  increaseCounter(player, "DailyTask", tasks.length);
  // Looks at the records after `settle` has marked them, so it holds just when this claim was the
  // day's last. An event's tasks have to be claimed too.
  if (Object.values(goalRecords(player, "TaskDaily")).every(({ got }) => got[0]))
    increaseCounter(player, "FinishAllDailyTask");
  // The client adds the claimed points itself when the reply arrives, and would otherwise count them twice.
  player.pushAfterReply("Task_SyncTaskActiveData", activityOf(player));
}

/** Called at the end of an event. The points of its tasks still count towards the day's chests. */
export function settleTasks(player: Player, type: ActivityTypeName) {
  // `finishedTasks` skips events that aren't running, so this has to be called while `isRunning`
  // still holds. The caller must hand out the returned rewards.
  const tasks = finishedTasks(player).filter(({ activeType }) => activeType === ActivityType[type]);
  settle(player, tasks);
  return tasks.flatMap(({ reward }) => reward);
}

/** The player hasn't seen its tasks yet. */
function isOfNewEvent(player: Player, { activeType }: Tables["t_TaskDaily"]) {
  // Ordinary tasks have no start and are never new. If `restartedAt` is unknown, `start` is
  // compared with itself, so the task doesn't count as new either.
  const start = activeType ? eventStart(player, ActivityType[activeType] as ActivityTypeName) : undefined;
  return start !== undefined && start > (dailyTaskState(player).restartedAt ?? start);
}

/** Of the last day's tasks and chests. Today's events have already begun. */
function mailUnclaimedRewards(player: Player) {
  // On the day of its creation, a player has no earlier day to be paid for.
  const isFirstDay = dayNumber(player.record.createdAt) === dayNumber(player.now());
  if (player.isBot || isFirstDay || !isOpen(player, "DailyTask")) return;
  const tasks = finishedTasks(player).filter((task) => !isOfNewEvent(player, task));
  // Adds the unclaimed tasks to the points without storing them: 40 stored and 20 unclaimed open
  // the chests up to 60.
  const points = tasks.reduce((sum, { activeValue }) => sum + activeValue, dailyTaskState(player).points);
  const reward = [...tasks.flatMap((task) => task.reward), ...contentsOf(player, chestsAt(player, points))];
  if (reward.length > 0)
    sendMail(player, { template: DAY_OVER, reward, reason: "Task_GetTaskReward", mergesWithUnopened: true });
}

export default rules({
  Login_PlayerDataEx: (player) => ({ task: taskDataOf(player), taskActive: activityOf(player) }),

  Task_GetReward(player, { category, id }) {
    if (category === TaskCategory.Main) claimMainTask(player, id);
    else if (category === TaskCategory.Daily) claimDailyTasks(player);
    else refuse("ParamError");
    return {};
  },

  Task_GetAllActiveReward(player) {
    requireOpen(player, "DailyTask");
    const chests = chestsAt(player, dailyTaskState(player).points);
    if (chests.length === 0) refuse("Task_LackActiveValue");
    // Recorded before granting, so that the same chests can't be claimed again.
    dailyTaskState(player).opened.push(...chests.map(({ id }) => id));
    showReward(player, grant(player, mergeAmounts(contentsOf(player, chests)), "Task_ActiveReward"));
    return {};
  },

  newDay(player) {
    // Must come first, because the next two steps erase the records and points that it reads.
    mailUnclaimedRewards(player);
    restartGoals(player, "TaskDaily");
    // `restartedAt` lets the next day's mail tell apart events that began after this reset.
    Object.assign(dailyTaskState(player), { points: 0, opened: [], restartedAt: player.now() });
    // Sent after the reset, so that the client sees the new day's empty state.
    player.push("Task_SyncTaskActiveData", activityOf(player));
    player.push("Task_UpdateTaskCategoryData", { taskData: taskDataOf(player) });
  },

  goals: { TaskDaily: (player) => tasksOf(player).map((task) => achievable(player, task)) },
});
