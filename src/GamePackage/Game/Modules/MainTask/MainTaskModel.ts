/*
 * Holds the player's current main task together with its progress records, filled by login data,
 * server pushes and the reply to a level-up. `take` replaces both in one step, so the records
 * belong to the stored task. `MainTask_update` then tells listeners to read the getters again, and
 * these derive everything from the stored id and records. The reply to a claim leaves the stored
 * task as it is.
 */
import { BaseModel, Dispatcher, SoundManager, UISoundType } from "#core";
import { DynamicConfigData, GamePlayType, TaskCategory, TaskProgress, type TaskRecord } from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    MainTask_update: [stored?: TaskLine | TaskRecord];
  }
  interface Models {
    MainTaskModel: MainTaskModel;
  }
}

type TaskLine = Partial<Records["TaskLine"]>;

export class MainTaskModel extends BaseModel {
  /** Undefined until login. */
  taskData?: TaskLine;
  readonly records = new TaskProgress(GamePlayType.Task, (record) => this.changed(record));
  /**
   * Both names share one handler; `records` must be initialised above them, as fields are set in
   * order.
   */
  readonly Record_SyncProgress = this.records.take;
  readonly Record_SyncRewardStatus = this.records.take;

  /** @published */
  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }

  /**
   * Stores without an event; `loginPlayerDataFinish` announces the task afterwards.
   */
  loginPlayerDataShare({ task }: Records["PlayerBaseData"]) {
    this.take(task?.[TaskCategory.Main]);
  }

  loginPlayerDataFinish() {
    this.changed(this.taskData);
  }

  /** Also sent for the daily tasks. */
  Task_UpdateTaskCategoryData(_event: string, { taskData }: Pushes["Task_UpdateTaskCategoryData"]) {
    // A push for other categories has no main entry, and handing `take` undefined would replace
    // the task with an empty one.
    const progress = taskData[TaskCategory.Main];
    if (progress) this.changed(this.take(progress));
  }

  /** The batch also contains other models' records. */
  Record_SyncProgressBatch(_event: string, { syncData }: Pushes["Record_SyncProgressBatch"]) {
    for (const record of syncData) Dispatcher.dispatchEvent("Record_SyncProgress", record);
  }

  reqGettReward() {
    RPCReq.sendConcurrently("Task_GetReward", this.claim, () => {
      SoundManager.playUISound(UISoundType.Task_Complete);
      Dispatcher.dispatchEvent("Task_Complete");
    });
  }

  get isClaiming() {
    return RPCReq.isPending("Task_GetReward", this.claim);
  }

  /**
   * Built from the current id on each read, so once another task is stored, `isClaiming` asks
   * about that one.
   */
  private get claim() {
    return { category: TaskCategory.Main, id: this.getCurMainTaskId() };
  }

  reqLevelUp(then?: (progress: TaskLine) => void) {
    RPCReq.send("Task_MainTaskLevelUp", {}, ({ taskInfo }) => {
      if (!taskInfo) return;
      // Stored first, so that `then` and the listeners already find the new task in the model.
      const progress = this.take(taskInfo);
      then?.(progress);
      Dispatcher.dispatchEvent("MainTask_update", progress);
    });
  }

  /**
   * 0 means that no task is stored.
   */
  getCurMainTaskId() {
    return this.taskData?.id ?? 0;
  }

  get task(): Tables["t_Task"] | undefined {
    return DynamicConfigData.t_Task[this.getCurMainTaskId()];
  }

  get record() {
    return this.task && this.records.getTaskRecordsData(this.task.recordId);
  }

  get isFinished() {
    return this.record?.finish?.[0] === 1;
  }

  /**
   * Relies on consecutive ids: if 200 is finished and there is no row 201, the end is reached.
   */
  get isAtTheEnd() {
    return this.isFinished && !DynamicConfigData.t_Task[this.getCurMainTaskId() + 1];
  }

  private take(progress: TaskLine = {}) {
    this.records.reset(progress.records);
    return (this.taskData = progress);
  }

  private changed(stored?: TaskLine | TaskRecord) {
    Dispatcher.dispatchEvent("MainTask_update", stored);
    // The main task is itself a condition for opening modules, so they are checked again.
    Dispatcher.dispatchEvent("module_check");
  }
}
