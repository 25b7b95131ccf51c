import { BaseModel, Dispatcher, SoundManager, UISoundType } from "#core";
import { DynamicConfigData, GamePlayType, TaskCategory, type TaskRecord, TaskRecords } from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    /** With what was stored: the line of tasks, or the progress of one. */
    MainTask_update: [stored?: TaskLine | TaskRecord];
  }
  interface Models {
    MainTaskModel: MainTaskModel;
  }
}

type TaskLine = Partial<Records["TaskLine"]>;

/** The one task of the main line that the player has in hand, and how far it is. */
export class MainTaskModel extends BaseModel {
  /** Absent until the login. */
  taskData?: TaskLine;
  readonly records = new TaskRecords(GamePlayType.Task, (record) => this.changed(record));
  readonly Record_SyncProgress = this.records.take;
  readonly Record_SyncRewardStatus = this.records.take;

  loginPlayerDataShare({ task }: Records["PlayerBaseData"]) {
    this.take(task?.[TaskCategory.Main]);
  }

  loginPlayerDataFinish() {
    this.changed(this.taskData);
  }

  /** Push: a line has moved on, or begins anew. */
  Task_UpdateTaskCategoryData(_event: string, { taskData }: Pushes["Task_UpdateTaskCategoryData"]) {
    const line = taskData[TaskCategory.Main];
    if (line) this.changed(this.take(line));
  }

  /** Push: several records at once. Every owner of records hears them one by one. */
  Record_SyncProgressBatch(_event: string, { syncData }: Pushes["Record_SyncProgressBatch"]) {
    for (const record of syncData) Dispatcher.dispatchEvent("Record_SyncProgress", record);
  }

  reqGettReward() {
    RPCReq.sendConcurrently("Task_GetReward", this.claim, () => {
      SoundManager.playUISound(UISoundType.Task_Complete);
      Dispatcher.dispatchEvent("Task_Complete");
    });
  }

  /** The reward is on its way, so another tap would bring nothing. */
  get isClaiming() {
    return RPCReq.isPending("Task_GetReward", this.claim);
  }

  private get claim() {
    return { category: TaskCategory.Main, id: this.getCurMainTaskId() };
  }

  reqLevelUp(then?: (line: TaskLine) => void) {
    RPCReq.send("Task_MainTaskLevelUp", {}, ({ taskInfo }) => {
      if (!taskInfo) return;
      const line = this.take(taskInfo);
      then?.(line);
      Dispatcher.dispatchEvent("MainTask_update", line);
    });
  }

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

  /** The last task of all is done, and its bar has gone. */
  get isAtTheEnd() {
    return this.isFinished && !DynamicConfigData.t_Task[this.getCurMainTaskId() + 1];
  }

  private take(line: TaskLine = {}) {
    this.records.reset(line.records);
    return (this.taskData = line);
  }

  private changed(stored?: TaskLine | TaskRecord) {
    Dispatcher.dispatchEvent("MainTask_update", stored);
    Dispatcher.dispatchEvent("module_check");
  }
}
