import { Dispatcher } from "#core";
import type { ActivityEntry } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { TaskProgress } from "../Types/TaskProgress";
import type { TaskRecord } from "../Types/TaskRecord";
import { BaseActModel } from "./BaseActModel";

type Payload = Record<string, unknown>;

const STEPS_PER_NUMBER = 32;
const UNKNOWN = -1;

/** An activity with tasks, or with anything else that is counted by id. */
export class ActTaskModel extends BaseActModel {
  /** Key of the activity's rows in the design tables. */
  moduleId = UNKNOWN;
  /** The activity's data as the server sent them. Unused in models with a `setReward` of their own. */
  getReward?: Payload;
  records = new TaskProgress(0, () => {});

  override _initData(entry: ActivityEntry) {
    super._initData(entry);
    this.records = new TaskProgress(entry.gamePlayType ?? 0, () => this.changed());
  }

  getModuleID() {
    if (this.moduleId === UNKNOWN)
      this.moduleId = ModelManager.ActivityModel.getModuleIdByActivityType(this.activityType ?? 0);
    return this.moduleId;
  }

  /** Called when the activity's data have changed, or when modules were unlocked. */
  updateRed() {}

  getRecord(id?: number): TaskRecord | null {
    return (id && this.records.getTaskRecordsData(id)) || null;
  }

  /** @published */
  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }

  setReward(payload: Payload) {
    this.getReward = payload;
    this.records.reset({ ...((payload.records ?? payload) as Record<number, TaskRecord>) });
  }

  override upateActData(push: Pushes["Activity_UpdateData"]) {
    const payload = (push as Payload)[String(this.activityConfig?.dataName)];
    if (push.type !== this.activityType || !payload) return;
    this.moduleId = UNKNOWN;
    this.setReward(payload as Payload);
    this.changed();
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    this.records.take(event, record);
  }

  Record_SyncRewardStatus(event: string, record: Pushes["Record_SyncRewardStatus"]) {
    this.records.take(event, record);
  }

  protected changed() {
    const type = this.activityType ?? 0;
    if (this.hasActivity(type)) this.updateRed();
    Dispatcher.dispatchEvent("activity_update", type);
  }

  // Tasks with several steps, counted from 1. The record has one bit for each finished step, and another for its
  // claimed reward.

  static GetArryFlag(words: readonly number[], step: number) {
    const place = step - 1;
    return ((words[Math.floor(place / STEPS_PER_NUMBER)] ?? 0) >>> (place % STEPS_PER_NUMBER)) % 2 === 1;
  }

  /** @published */
  static GetRewardFlag(record: Partial<TaskRecord> | null | undefined, step = 0) {
    return step > 0 && ActTaskModel.GetArryFlag(record?.got ?? [], step);
  }

  /** @published */
  static GetFinishFlag(record: Partial<TaskRecord> | null | undefined, step = 0) {
    return step > 0 && ActTaskModel.GetArryFlag(record?.finish ?? [], step);
  }

  /** For a task with a single step. @published */
  static GetFinishState(record?: Partial<TaskRecord> | null) {
    return record?.finish?.[0] === 1;
  }

  /** @published */
  static GetRewardState(record?: Partial<TaskRecord> | null) {
    return record?.got?.[0] === 1;
  }
}
