/*
 * Leads the player through the stages of the birthday event. When all tasks of a stage are
 * finished, its reward can be taken, and taking it starts the next stage, until there is none left
 * and the event is over. The stored stage decides which tasks count as goals, so the goals are
 * restarted after each change of it. When the event ends, a finished stage's reward that wasn't
 * taken is handed over.
 */
import {
  ActivityType,
  clamp,
  goalRecords,
  grant,
  type Player,
  refuse,
  requireOpen,
  restartGoals,
  rules,
  showReward,
  storedState,
} from "#rules";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { achievable } from "../PlayerRole/training";

const TYPE = "WiveTask";

const birthdayEvent = storedState("WiveAvtivity", () => ({ stage: 1, isOver: false }));

const stageOf = (player: Player) => player.row("t_Wive", birthdayEvent(player).stage);

/**
 * `every` is true for an empty list, so without the check of the length a player with no tasks, as
 * after the last stage, would count as finished.
 */
const isFinished = (player: Player) => {
  const all = Object.values(goalRecords(player, TYPE));
  return all.length > 0 && all.every(({ finish }) => finish[0]);
};

function startStage(player: Player, stage: number) {
  const exists = !!player.tables.t_Wive[stage];
  // After the last stage the number stays: at stage 5 of 5 only `isOver` changes. `stageOf` thus
  // still finds a row, and the packs that depend on the stage keep their condition.
  Object.assign(birthdayEvent(player), exists ? { stage, isOver: false } : { isOver: true });
  // Only now, because the goals are chosen from the state just written. The client is told last,
  // with the new records.
  restartGoals(player, TYPE);
  sendActivityData(player, TYPE);
}

export default rules({
  Activity_WiveTask_GetTaskReward(player, { activityType }) {
    requireOpen(player, "WiveActivityTaskView");
    if (activityType !== ActivityType[TYPE] || !isRunning(player, TYPE)) refuse("ParamError");
    if (!isFinished(player)) refuse("WiveTask_TaskNotFinish");
    // Uses the current stage, so it must come before the next one starts.
    showReward(player, grant(player, stageOf(player).stageReward, "WiveTask_TaskReward"));
    startStage(player, birthdayEvent(player).stage + 1);
    return {};
  },

  /** The packs of the stages stay on sale after the event, so the client needs to know the stage at every login. */
  Login_PlayerDataFinished(player) {
    const { stage } = birthdayEvent(player);
    player.push("Activity_UpdateData", { type: ActivityType[TYPE], wiveTask: { id: stage } });
  },

  goals: {
    WiveTask: (player) =>
      isRunning(player, TYPE) && !birthdayEvent(player).isOver
        ? stageOf(player).taskId.map((id) => achievable(player, player.row("t_WiveTask", id)))
        : [],
  },
  commands: {
    // Limited to existing stages, so the command can't end the event.
    WiveStage: (player, { value1 }) => startStage(player, clamp(value1, 1, player.rows("t_Wive").length)),
  },
  measures: { WiveStage: (player) => birthdayEvent(player).stage },
  events: {
    WiveTask: {
      // Each run of the event starts again from the first stage.
      begin(player) {
        Object.assign(birthdayEvent(player), { stage: 1, isOver: false });
        restartGoals(player, TYPE);
      },
      data(player) {
        const { stage, isOver } = birthdayEvent(player);
        return { wiveTask: { id: stage, records: goalRecords(player, TYPE), getReward: isOver } };
      },
      isDone: (player) => birthdayEvent(player).isOver,
      end(player) {
        // Only the current stage can be owed, since earlier ones were paid on the way to it. An
        // unfinished stage gives nothing.
        const owed = isFinished(player) ? stageOf(player).stageReward : [];
        // For this event, the client doesn't learn from the activity list that it is over.
        player.push("Activity_UpdateData", { type: ActivityType[TYPE], wiveTask: { getReward: true } });
        return owed;
      },
    },
  },
});
