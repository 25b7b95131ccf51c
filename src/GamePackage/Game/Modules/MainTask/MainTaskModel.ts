import { BaseModel, Dispatcher, SoundManager, UISoundType } from "#core";
import { DynamicConfigData, GamePlayType, TaskCategory, type TaskRecord } from "#game";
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
  taskData?: TaskLine & { records: Record<number, TaskRecord> };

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

  Record_SyncProgress(_event: string, record: Pushes["Record_SyncProgress"]) {
    this.takeRecord(record);
  }

  /** Push: a reward was claimed. The record comes without `finish`, and is kept so. */
  Record_SyncRewardStatus(_event: string, record: Pushes["Record_SyncRewardStatus"]) {
    this.takeRecord(record);
  }

  /** Push: several records at once. Every owner of records hears them one by one. */
  Record_SyncProgressBatch(_event: string, { syncData }: Pushes["Record_SyncProgressBatch"]) {
    for (const record of syncData) Dispatcher.dispatchEvent("Record_SyncProgress", record);
  }

  /** `otherwise` runs when the claim was refused or got no answer. */
  reqGettReward(otherwise?: () => void) {
    const claimed = () => {
      SoundManager.playUISound(UISoundType.Task_Complete);
      Dispatcher.dispatchEvent("Task_Complete");
    };

    const body = { category: TaskCategory.Main, id: this.getCurMainTaskId() };
    RPCReq.sendOr("Task_GetReward", body, claimed, otherwise);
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

  getTaskRecordsData(recordId: number): TaskRecord | undefined {
    return this.taskData?.records[recordId];
  }

  get task(): Tables["t_Task"] | undefined {
    return DynamicConfigData.t_Task[this.getCurMainTaskId()];
  }

  get record() {
    return this.task && this.getTaskRecordsData(this.task.recordId);
  }

  get isFinished() {
    return this.record?.finish?.[0] === 1;
  }

  private take(line?: TaskLine) {
    return (this.taskData = { ...line, records: line?.records ?? {} });
  }

  private takeRecord(record: TaskRecord & { gamePlayType: number }) {
    if (record.gamePlayType !== GamePlayType.Task || !this.taskData) return;
    this.taskData.records[record.recordId] = record;
    this.changed(record);
  }

  private changed(stored?: TaskLine | TaskRecord) {
    Dispatcher.dispatchEvent("MainTask_update", stored);
    Dispatcher.dispatchEvent("module_check");
  }
}
