import {
  GamePlayType,
  goalRecords,
  grant,
  markClaimed,
  measure,
  type Player,
  refuse,
  rules,
  storedState,
} from "#rules";
import { TaskCategory } from "../../../src/GamePackage/Configs/GameDefType/TaskCategory";
import { CHAPTERS, GRADES, TASKS_PER_CHAPTER, taskAfter } from "../../balance";

const LAST_TASK = TASKS_PER_CHAPTER * CHAPTERS;

const mainTask = storedState("MainTask", () => ({ id: 1, level: 1 }));

const currentTask = (player: Player) => player.row("t_Task", mainTask(player).id);

const mainTaskData = (player: Player) => ({
  category: TaskCategory.Main,
  ...mainTask(player),
  records: goalRecords(player, "Task"),
});

function moveTo(player: Player, id: number) {
  const state = mainTask(player);
  state.id = Math.max(state.id, Math.min(id, LAST_TASK));
  player.push("Task_UpdateTaskCategoryData", { taskData: { [TaskCategory.Main]: mainTaskData(player) } });
}

export function claimMainTask(player: Player, id: number) {
  const task = currentTask(player);
  if (id < task.id) refuse("Task_RewardHasReceived");
  if (id !== task.id || !goalRecords(player, "Task")[task.recordId].finish[0]) refuse("Task_TaskNotAchieved");
  if (id === LAST_TASK) refuse("Task_NoRewardCanReceived");
  // Mark it as claimed first: the client's guides must see that before the next task arrives.
  markClaimed(player, "Task", task.recordId);
  grant(player, task.reward, "Task_GetTaskReward");
  moveTo(player, id + 1);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ task: { [TaskCategory.Main]: mainTaskData(player) } }),

  /** Only a hidden button of the task bar requests this, and nothing else depends on the level. */
  Task_MainTaskLevelUp(player) {
    const state = mainTask(player);
    if (state.level >= GRADES) refuse("Task_MainLevelMax");
    if (state.level >= measure(player, "Grade")) refuse("Task_MainLevelTaskNotFinish");
    state.level++;
    return { taskInfo: mainTaskData(player) };
  },

  goals: { Task: (player) => [currentTask(player)] },

  measures: {
    MainTask: (player) => mainTask(player).id,
    MainTaskLevel: (player) => measure(player, "Grade"),
    // Tasks about the tower use this record type, because the tower has none of its own.
    GamePlayJoin: (player, play) => (play === GamePlayType.Tower ? measure(player, "Tower") : 0),
  },

  fastForward(player, { chapter }) {
    mainTask(player).id = Math.min(taskAfter(chapter), LAST_TASK);
  },

  commands: { Task: (player, { value1 }) => moveTo(player, value1) },
});
