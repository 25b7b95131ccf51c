import { BaseModel, Dispatcher, FileCacheManager, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  ConstConfiger,
  canAutoOpen,
  DAY,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  serverTime,
  TaskProgress,
  TaskState,
  TimeLib,
} from "#game";
import { FileDataType } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    WiveAvtivityModel: WiveAvtivityModel;
  }
  interface EventNames {
    ActWiveTaskView_update: [];
  }
  interface RedDots {
    V_Wive: true;
  }
}

const TYPE = ActivityType.WiveTask;
/** Stages with this or a later end day last until the event's end. */
const NO_END_DAY = 1000;
/** Seconds after a won chapter or a closed window. */
const OPEN_DELAY = 1;
/** These windows are also offered after some chapters. The event's window waits until they are closed. */
const CARDS = ["LianQiCardView", "FightCardView"] as const;

/** The master's birthday: an event in stages, each with a dialogue and tasks. */
export class WiveAvtivityModel extends BaseModel {
  private stage = 1;
  /** The event hasn't begun yet, is completed, or its time is up. */
  private getReward = true;
  /** The player has never opened the window on this device. */
  firstOpen = false;
  /** The window should open by itself as soon as the player is on the home screen. */
  private isDue = false;
  /** What the home screen's button last showed: the stage, and whether a reward can be claimed. */
  private buttonState = "";
  private readonly records = new TaskProgress(GamePlayType.WiveTask, () => this.changed());

  Login_PlayerDataFinished() {
    this.firstOpen = FileCacheManager.getBoolForKey(FileDataType.Wive_First, true);
    this.redCheck();
  }

  Activity_UpdateData(_event: string, { type, wiveTask }: Pushes["Activity_UpdateData"]) {
    if (type !== TYPE) return;
    const { id, records, getReward = this.getReward } = wiveTask ?? {};
    if (records) this.records.reset({ ...records });
    this.stage = id || this.stage;
    this.getReward = getReward;
    this.changed();
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    this.records.take(event, record);
  }

  private changed() {
    this.redCheck();
    Dispatcher.dispatchEvent("ActWiveTaskView_update");
    const buttonState = this.isOpen() ? `${this.stage} ${this.hasReward()}` : "";
    if (buttonState !== this.buttonState) Dispatcher.dispatchEvent("activity_update");
    this.buttonState = buttonState;
  }

  // State

  getStage() {
    return this.stage;
  }

  get row() {
    return DynamicConfigData.t_Wive[this.stage];
  }

  get tasks() {
    return this.row.taskId.map((id) => DynamicConfigData.t_WiveTask[id]);
  }

  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }

  isFinished(task: { recordId: number }) {
    return this.records.stateOf(task) !== TaskState.Open;
  }

  doneOf(task: { recordId: number; count: number }) {
    return this.records.doneOf(task);
  }

  isOpen() {
    return !!this.row && !this.getReward;
  }

  hasReward() {
    return this.isOpen() && this.tasks.every((task) => this.isFinished(task));
  }

  /** `homologousMark` of the latest pack that can still be bought. */
  getCurGift() {
    for (let stage = this.stage; stage > 0; stage--) {
      const { homologousMark } = DynamicConfigData.t_Wive[stage];
      if (ModelManager.GiftModel.checkIsCanTip(homologousMark)) return homologousMark;
    }
    return undefined;
  }

  // Time left

  /** Until the current stage's own end. */
  getCountTime() {
    const { closeTask } = this.row;
    return closeTask < NO_END_DAY ? secondsUntil(closeTask + 1) : 0;
  }

  /** Seconds until the announced day. */
  getPopCountTime() {
    const [day] = this.announcement ?? [];
    return day ? secondsUntil(day) : 0;
  }

  /** `words` has a placeholder for the time until `day`. */
  get announcement(): [day: number, words: string] | undefined {
    const { dialogue2 } = this.row;
    return dialogue2 ? JSON.parse(dialogue2) : undefined;
  }

  // Red dot, reward and window

  markSeen() {
    if (this.firstOpen) FileCacheManager.setBoolForKey(FileDataType.Wive_First, false);
    this.firstOpen = false;
    this.redCheck();
  }

  redCheck() {
    if (this.hasReward()) RedManager.updateValue("V_Wive", true);
    else RedManager.updateNews("V_Wive", this.isOpen() && this.firstOpen);
  }

  reqReward() {
    RPCReq.send("Activity_WiveTask_GetTaskReward", { activityType: TYPE });
  }

  chapter_up(_event: string, reached: number) {
    const chapters = ConstConfiger.getValueArrayByKey("ArriveAtTheDesignated_ChapterNum") ?? [];
    this.isDue ||= chapters.includes(reached);
    if (this.isDue) Scheduler.scheduleOnce(OPEN_DELAY, () => this.checkWiveView());
  }

  view_close() {
    if (this.isDue) Scheduler.scheduleOnce(OPEN_DELAY, () => this.checkWiveView());
  }

  checkWiveView() {
    if (!this.isDue || !this.isOpen() || !canAutoOpen()) return;
    if (CARDS.some((card) => ViewManager.isShow(card))) return;
    this.isDue = false;
    ModuleUtil.openModule(ModuleId.WiveActivityTaskView.id);
  }
}

/** Until this day begins, at midnight in server time; 0 if it has begun. Day 1 is that of the server's opening. */
function secondsUntil(day: number) {
  const { ServerTimeModel } = ModelManager;
  const days = day - (ServerTimeModel.getOpenDay() + 1);
  return days > 0 ? TimeLib.getNextCrossTime() + DAY * (days - 1) - serverTime() : 0;
}
