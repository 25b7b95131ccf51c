/*
 * Keeps the player's daily tasks, today's points and the chests already opened, and derives from
 * them what can be claimed and which red dots are lit. Login data and server pushes replace the
 * state as a whole, while a successful claim updates it locally as soon as its reply arrives.
 * After a change, the dots are checked again, and events tell the open window to redraw its tasks
 * or its points and chests.
 */
import { BaseModel, Dispatcher, SoundManager, UISoundType } from "#core";
import {
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  RedManager,
  TaskCategory,
  TaskProgress,
  TaskState,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    DailyTaskModel: DailyTaskModel;
  }
  interface RedDots {
    V_DAILY_TASK: true;
    V_DAILY_TASK_AD: true;
  }
}

type Task = Tables["t_TaskDaily"];
type Chest = Tables["t_TaskDailyBox"];

/** The tasks give points, and these open chests. */
export class DailyTaskModel extends BaseModel {
  readonly records = new TaskProgress(GamePlayType.TaskDaily, () => this.onTasksChanged());
  /**
   * These two handlers take their function from `records`, which therefore has to be initialized
   * above them.
   */
  readonly Record_SyncProgress = this.records.take;
  readonly Record_SyncRewardStatus = this.records.take;

  /** @published */
  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }
  activeValue = 0;
  /**
   * One entry per opened chest: `key` is the chest's id, and a `value` of 1 means opened.
   */
  reward: Records["DailyChest"][] = [];

  /**
   * Only stores the data; the dots wait for `loginPlayerDataFinish`. A player without saved
   * activity starts with no points and no opened chest.
   */
  loginPlayerDataShare({ task, taskActive }: Records["PlayerBaseData"]) {
    this.records.reset(task?.[TaskCategory.Daily]?.records);
    this.takeActivity(taskActive);
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  /** An event that begins may add daily tasks. */
  activity_update(_event: string, type?: number) {
    // `DayBuyModel`, for one, sends this event without a type.
    if (type === undefined) this.redCheck();
  }

  /** Contains the daily tasks only when they were reset. */
  Task_UpdateTaskCategoryData(_event: string, { taskData }: Pushes["Task_UpdateTaskCategoryData"]) {
    const dailyTasks = taskData[TaskCategory.Daily];
    if (!dailyTasks) return;
    this.records.reset(dailyTasks.records);
    this.onTasksChanged();
  }

  /** Today's points, and the chests opened with them. */
  Task_SyncTaskActiveData(_event: string, activity: Pushes["Task_SyncTaskActiveData"]) {
    // The server's total replaces the local one, including whatever `reqGettReward` has added to
    // it.
    this.takeActivity(activity);
    this.redCheck();
    Dispatcher.dispatchEvent("DailyTask_activeUpdate");
  }

  /** Claims all finished tasks, no matter which one was tapped. */
  reqGettReward(_taskId: number, isAdvert: number, then?: () => void) {
    if (this.isClaiming) return;
    // Summed before sending, since tasks already marked as claimed when the reply comes would
    // count as 0. Two ready tasks worth 10 and 20 points add 30.
    const points = this.totalActiveValue();
    const body = { category: TaskCategory.Daily, id: 0, isAdvert };
    const onClaimed = () => {
      // The points must be added before `then` runs, because the window redraws its bar and chests
      // from them there.
      this.activeValue += points;
      then?.();
      this.redCheck();
      SoundManager.playUISound(UISoundType.Task_Complete);
    };
    if (isAdvert) RPCReq.sendReliably("Task_GetReward", body, onClaimed);
    else RPCReq.sendConcurrently("Task_GetReward", body, onClaimed);
  }

  /** Another tap or video would then give nothing. */
  get isClaiming() {
    // Pending claims of other task categories don't count, so they never block the daily ones.
    return RPCReq.pendingBodies("Task_GetReward").some(({ category }) => category === TaskCategory.Daily);
  }

  reqGetActiveReward() {
    RPCReq.sendOrder("Task_GetAllActiveReward", {}, () => {
      // The request names no chest, so every chest that is ready when the reply comes is marked as
      // opened. With 50 points, chests at 20, 40 and 60, and the first one opened before, only the
      // chest at 40 is added.
      this.reward.push(...this.readyChests.map(({ id }) => ({ key: id, value: 1 })));
      this.redCheck();
      Dispatcher.dispatchEvent("DailyTask_activeUpdate");
    });
  }

  get tasks() {
    const { ActivityModel } = ModelManager;
    // A task without an `activeType` belongs to no event and is always listed.
    const isOn = ({ activeType }: Task) => !activeType || ActivityModel.hasActivity(activeType);
    return this.records.inOrder(Object.values(DynamicConfigData.t_TaskDaily).filter(isOn));
  }

  get chests() {
    return Object.values(DynamicConfigData.t_TaskDailyBox);
  }

  GetValue(task: Task) {
    // Open and claimed tasks give 0, so the total covers just what a claim would add now.
    return this.records.stateOf(task) === TaskState.Ready ? task.activeValue : 0;
  }

  totalActiveValue() {
    return this.tasks.reduce((sum, task) => sum + this.GetValue(task), 0);
  }

  getActiveRewardState({ id, point }: Chest) {
    // Reaching the points exactly is enough: a chest at 20 is open in the sense of "not done" with
    // 19 points and ready with 20.
    if (this.activeValue < point) return TaskState.Open;
    return this.reward.some(({ key, value }) => key === id && value === 1)
      ? TaskState.Claimed
      : TaskState.Ready;
  }

  redCheck() {
    // The ready task with the lowest `recordId` decides between the dots. If tasks 3 and 5 are
    // ready and 3 needs a video, the video dot is lit, and the other one only if a chest is ready
    // too. `filter` makes a new array, so sorting it leaves the order of `tasks` alone.
    const [first] = this.tasks
      .filter((task) => this.records.stateOf(task) === TaskState.Ready)
      .sort((a, b) => a.recordId - b.recordId);
    const wantsVideo = first?.ad === 1;
    RedManager.updateValue("V_DAILY_TASK", (!!first && !wantsVideo) || this.readyChests.length > 0);
    RedManager.updateValue("V_DAILY_TASK_AD", wantsVideo);
  }

  private get readyChests() {
    return this.chests.filter((chest) => this.getActiveRewardState(chest) === TaskState.Ready);
  }

  private takeActivity({ activeValue = 0, reward = [] }: Records["TaskActive"] = {}) {
    this.activeValue = activeValue;
    this.reward = reward;
  }

  private onTasksChanged() {
    Dispatcher.dispatchEvent("DailyTask_update");
    this.redCheck();
  }
}
