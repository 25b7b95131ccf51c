import {
  ActivityType,
  claim,
  claimable,
  did,
  grant,
  measure,
  memory,
  type Player,
  records,
  refuse,
  requireOpen,
  restart,
  rules,
  showReward,
  summed,
} from "#rules";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { TaskCategory } from "../../../src/GamePackage/Configs/GameDefType/TaskCategory";
import { opensAt } from "../../balance";
import { amountOf, dailyPay } from "../../catalogue";
import type { TypeName } from "../Activity/event";
import { isRunning } from "../Activity/running";
import { claimMainTask } from "../MainTask/rules";
import { hasTrainedAll } from "../PlayerRole/training";

const day = memory("DailyTask", () => ({ points: 0, opened: [] as number[] }));

const linesOf = (player: Player) => ({
  [TaskCategory.Daily]: { category: TaskCategory.Daily, records: records(player, "TaskDaily") },
});

const activityOf = (player: Player) => ({
  activeValue: day(player).points,
  reward: day(player).opened.map((key) => ({ key, value: 1 })),
});

/** One chest's part of what the day pays at the player's chapter beyond that which the tables show. */
function laterMaterials(player: Player) {
  const chests = player.rows("t_TaskDailyBox");
  const shown = chests.flatMap(({ reward }) => reward);
  const diamonds = amountOf("diamonds", 0);
  const chapter = Math.max(opensAt.dailyTasks, measure(player, "ChapterPass"));
  return dailyPay("dailyTasks", chapter)
    .filter(({ code }) => code !== diamonds.code)
    .map((line) => {
      const beyond = line.amount - (shown.find(({ code }) => code === line.code)?.amount ?? 0);
      return { ...line, amount: Math.round(beyond / chests.length) };
    })
    .filter(({ amount }) => amount > 0);
}

/** Training comes to an end, and its task would stay open for ever: then it is done by itself. */
const goalOf = (player: Player, task: Tables["t_TaskDaily"]) =>
  task.recordType === RecordType.AttrLevelEx && hasTrainedAll(player) ? { ...task, count: 0 } : task;

/** Those of events count only while these run. */
const tasksOf = (player: Player) =>
  player
    .rows("t_TaskDaily")
    .filter(({ activeType }) => !activeType || isRunning(player, ActivityType[activeType] as TypeName));

function claimDailyTasks(player: Player) {
  requireOpen(player, "DailyTask");
  const waiting = claimable(player, "TaskDaily");
  const tasks = tasksOf(player).filter(({ recordId }) => waiting.includes(recordId));
  if (tasks.length === 0) refuse("Task_NoRewardCanReceived");
  for (const { recordId, activeValue } of tasks) {
    claim(player, "TaskDaily", recordId);
    day(player).points += activeValue;
  }
  grant(player, summed(tasks.flatMap(({ reward }) => reward)), "Task_GetTaskReward");
  did(player, "DailyTask", tasks.length);
  if (Object.values(records(player, "TaskDaily")).every(({ got }) => got[0]))
    did(player, "FinishAllDailyTask");
  // The client adds the points itself when the reply comes.
  player.pushAfterReply("Task_SyncTaskActiveData", activityOf(player));
}

export default rules({
  Login_PlayerDataEx: (player) => ({ task: linesOf(player), taskActive: activityOf(player) }),

  Task_GetReward(player, { category, id }) {
    if (category === TaskCategory.Main) claimMainTask(player, id);
    else if (category === TaskCategory.Daily) claimDailyTasks(player);
    else refuse("ParamError");
    return {};
  },

  Task_GetAllActiveReward(player) {
    requireOpen(player, "DailyTask");
    const { points, opened } = day(player);
    const chests = player
      .rows("t_TaskDailyBox")
      .filter(({ id, point }) => point <= points && !opened.includes(id));
    if (chests.length === 0) refuse("Task_LackActiveValue");
    opened.push(...chests.map(({ id }) => id));
    const contents = chests.flatMap(({ reward }) => [...reward, ...laterMaterials(player)]);
    showReward(player, grant(player, summed(contents), "Task_ActiveReward"));
    return {};
  },

  newDay(player) {
    restart(player, "TaskDaily");
    Object.assign(day(player), { points: 0, opened: [] });
    // The points first: the client looks at its red dots when the records come.
    player.push("Task_SyncTaskActiveData", activityOf(player));
    player.push("Task_UpdateTaskCategoryData", { taskData: linesOf(player) });
  },

  goals: { TaskDaily: (player) => tasksOf(player).map((task) => goalOf(player, task)) },
});
