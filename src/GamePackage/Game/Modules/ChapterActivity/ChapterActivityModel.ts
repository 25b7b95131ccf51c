/*
 * Holds the client's state of the chapter event and derives from it the red dots and whether the
 * event is urgent. Pushes from the server arrive in the handlers named after them and feed `data`
 * and `records`. Until the first `Activity_UpdateData` for this event, `data` is undefined, and
 * progress pushes and red dot checks are ignored. Changes of the tasks lead to `redCheck` and then
 * to an event for the window.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  GamePlayType,
  hasFreePack,
  ModelManager,
  RedManager,
  TaskProgress,
  TaskState,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ChapterActivityModel: ChapterActivityModel;
  }
  interface EventNames {
    ChapterTaskView_update: [];
    ChapterGiftView_update: [];
  }
  interface RedDots {
    V_ACTIVITY_16_DAY: true;
  }
}

const TYPE = ActivityType.ChapterTask;

/** The server counts won chapters, so its number is one less than the chapter reached. */
class Milestones extends TaskProgress {
  override doneOf(task: { recordId: number; count: number }) {
    // A milestone for chapter 30 shows 12 while it is open and the player is in chapter 12. Once
    // it is no longer open it shows 30, even if the player has reached 45.
    return this.stateOf(task) === TaskState.Open ? ModelManager.ChapterModel.ChapterMaxId : task.count;
  }
}

/** Milestones for advancing through the chapters, and packs. */
export class ChapterActivityModel extends BaseModel {
  readonly type = TYPE;
  private data?: Records["ChapterTask"];
  /** Whether a reward or a free pack can be claimed. */
  isDue = false;
  readonly records = new Milestones(GamePlayType.ChapterTask, () => this.onTasksChanged());

  Activity_UpdateData(_event: string, { type, chapterTask }: Pushes["Activity_UpdateData"]) {
    if (type !== TYPE) return;
    // Without `chapterTask` in the push, `data` becomes an empty object. That still counts as
    // started, since the checks ask only whether it is set.
    this.data = chapterTask ?? {};
    // `records` gets a copy, so entries that it replaces later don't show up in `data`. Ask
    // `records` for the current state.
    this.records.reset({ ...this.data.records });
    this.onTasksChanged();
    Dispatcher.dispatchEvent("ChapterGiftView_update");
    RedManager.checkOnceRed("V_ACTIVITY_16_DAY");
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    if (this.data) this.records.take(event, record);
  }

  Record_SyncRewardStatus(event: string, record: Pushes["Record_SyncRewardStatus"]) {
    if (this.data) this.records.take(event, record);
  }

  private onTasksChanged() {
    this.redCheck();
    Dispatcher.dispatchEvent("ChapterTaskView_update");
  }

  /** Undefined until the event has started. */
  getTaskData() {
    return this.data;
  }

  getTaskRecordsData(recordId: number) {
    const acc = ModelManager.ChapterModel.ChapterMaxId;
    // The order matters: `acc` comes last, so the client's chapter replaces a count in the stored
    // record.
    return { recordId, ...this.records.getTaskRecordsData(recordId), acc };
  }

  getGiftBuyTimes(id: number) {
    return this.data?.giftData?.[id]?.times ?? 0;
  }

  get packs() {
    return ModelManager.GiftModel.openGiftsOf(TYPE);
  }

  reqGettReward() {
    // Names no single milestone, and one such request can claim several.
    RPCReq.send("Activity_ChapterTask_GetTaskReward", { taskId: 0 });
  }

  getLeftTime(type: ActivityType = TYPE) {
    return TimeLib.GetTimeFormatDay1(Math.max(0, ModelManager.ActivityModel.getLeftTimeSec(type)));
  }

  redCheck() {
    if (!this.data) return;
    const hasTask = this.records.hasReady(Object.values(DynamicConfigData.t_ChapterActivity));
    const hasPack = hasFreePack(this.packs, (id) => this.getGiftBuyTimes(id));
    RedManager.updateValue("V_ACTIVITY_16_TASK", hasTask);
    RedManager.updateValue("V_ACTIVITY_16_Gift", hasPack);
    // The dots above are updated at every check, but the buttons are rearranged only when `isDue`
    // flips. Claiming a milestone while a free pack remains changes nothing here.
    if (this.isDue === (hasTask || hasPack)) return;
    // Must precede the event, so that its listeners already see the new value.
    this.isDue = !this.isDue;
    // Rearranges the home screen's buttons: the event's one is urgent while `isDue`.
    Dispatcher.dispatchEvent("activity_update");
  }
}
