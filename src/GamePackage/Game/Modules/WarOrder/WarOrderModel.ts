/*
 * Keeps the state of the battle passes whose levels come from tasks, and derives their red dots,
 * texts and remaining time from it. `Activity_UpdateData` replaces the whole record, while the two
 * `Record_Sync` pushes change single tasks through `records`, which then calls back to refresh the
 * dots and the window. Claims only send requests; nothing is changed here until the server's data
 * arrive. The second pass reuses all of this and overrides just its types, tables, path and text.
 */
import { BaseModel, Dispatcher, StringUtil } from "#core";
import {
  ActivityType,
  DAY,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  RedManager,
  TaskProgress,
  TaskState,
  TimeLib,
  textOf,
} from "#game";
import { RPCReq } from "#net";
import { PASS_PERIOD_DAYS } from "./sharedWithServer";
import { roundIn, trackPremium } from "./WarOrderActivityModel";

declare global {
  interface Models {
    WarOrderModel: WarOrderModel;
    WarOrder2Model: WarOrder2Model;
  }
  // The first event follows every change, including the progress of a single task. The second is
  // raised only when the whole record has been replaced.
  interface EventNames {
    warOrderView_update: [];
    warOrderView_updateReward: [];
  }
  interface RedDots {
    /** Marks a battle pass as new (新) until the player has opened its window or bought it. */
    [activity: `V_ACTIVITY_${number}_BUY`]: true;
  }
}

type Task = Tables["t_WarOrderTask"][number];
type TaskPassRecord = Partial<Records["TaskPass"]>;

/** For battle passes that start over every `PASS_PERIOD_DAYS`. `startDay` is a day number in server time. */
export function secondsLeftOfPeriod(startDay: number | undefined, type: ActivityType) {
  // A missing or zero `startDay` falls back to the start of the activity itself.
  const start = startDay || TimeLib.getTotalDays(ModelManager.ActivityModel.getRealStartMs(type));
  // With a period of 30 days, a start on day 100 and today being day 135, 35 % 30 = 5 days have
  // passed. That leaves 30 - 5 - 1 = 24 whole days plus the rest of today. A start in the future
  // counts as 0 days passed.
  const passed = Math.max(0, TimeLib.getTotalDays() - start) % PASS_PERIOD_DAYS;
  return DAY * (PASS_PERIOD_DAYS - passed - 1) + TimeLib.getDayResidueSecond();
}

/** A battle pass whose levels are earned with daily tasks. */
export class WarOrderModel extends BaseModel {
  /** Sent once the pass is unlocked. */
  taskData?: TaskPassRecord;
  /**
   * Runs in the constructor, before the fields of a subclass are set. `getPlayType` therefore has
   * to be a method that returns a constant; an override that reads a subclass field would find it
   * undefined.
   */
  readonly records = new TaskProgress(this.getPlayType(), () => {
    this.redCheck();
    Dispatcher.dispatchEvent("warOrderView_update");
  });

  getActType(): ActivityType {
    return ActivityType.WarOrder;
  }

  getPlayType(): GamePlayType {
    return GamePlayType.WarOrder;
  }

  getPath() {
    return "UI/Activity/WarOrder/";
  }

  getConfig(): { [round: number]: Tables["t_WarOrder"] } {
    return DynamicConfigData.t_WarOrder;
  }

  getLevelConfig(): { [round: number]: Tables["t_WarOrderLevel"] } {
    return DynamicConfigData.t_WarOrderLevel;
  }

  getTaskConfig(): { [round: number]: Tables["t_WarOrderTask"] } {
    return DynamicConfigData.t_WarOrderTask;
  }

  getBaseRound() {
    return 1;
  }

  getRound() {
    return roundIn(this.getConfig(), this.taskData?.round);
  }

  getRoundConfig() {
    return this.getConfig()[this.getRound()];
  }

  getLevelConfigs() {
    return this.getLevelConfig()[this.getRound()] ?? {};
  }

  /**
   * The premium rewards with the level that each one needs, next to the level reached so far.
   */
  getPremium() {
    const steps = Object.values(this.getLevelConfigs()).map(({ level, reward }) => ({ at: level, reward }));
    return { steps, reached: this.taskData?.level ?? 0 };
  }

  getTaskConfigs() {
    return this.getTaskConfig()[this.getRound()] ?? {};
  }

  getTaskData() {
    return this.taskData;
  }

  /** Whether the window with all battle passes lists this one. */
  get hasOffer() {
    return !!this.taskData;
  }

  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }

  getLeftTime() {
    return TimeLib.GetTimeFormatDay1(secondsLeftOfPeriod(this.taskData?.startDay, this.getActType()));
  }

  protected readonly progressTextKey: keyof Texts = "warorder_reachedTasks";

  getProgressText() {
    return StringUtil.format(textOf(this.progressTextKey), this.taskData?.level ?? 0);
  }

  getProgressFraction() {
    // The share of levels reached: level 10 of 40 gives 0.25.
    return (this.taskData?.level ?? 0) / Object.keys(this.getLevelConfigs()).length;
  }

  // Requests and pushes

  Activity_UpdateData(_event: string, { type, warOrder = {} }: Pushes["Activity_UpdateData"]) {
    // Pushes for other activities arrive here too, including those for the other pass with tasks.
    if (type !== this.getActType()) return;
    this.taskData = warOrder;
    // The record and the task progress must both be in place before `redCheck`, which reads the
    // two together. The spread also turns missing records into an empty object.
    this.records.reset({ ...warOrder.records });
    trackPremium(warOrder.isSenior);
    this.redCheck();
    Dispatcher.dispatchEvent("warOrderView_update");
    Dispatcher.dispatchEvent("warOrderView_updateReward");
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    // Progress that arrives before the pass is unlocked is dropped. The record sent at the
    // unlocking brings its own.
    if (this.taskData) this.records.take(event, record);
  }

  Record_SyncRewardStatus(event: string, record: Pushes["Record_SyncRewardStatus"]) {
    if (this.taskData) this.records.take(event, record);
  }

  /** Claims all finished tasks, not only `taskId`. */
  reqGetReward(taskId: number, then?: () => void) {
    RPCReq.send("Activity_WarOrder_GetTaskReward", { activityType: this.getActType(), taskId }, then);
  }

  reqGetLevelReward(type: number, level: number, then?: () => void) {
    RPCReq.sendConcurrently(
      "Activity_WarOrder_GetLevelReward",
      { activityType: this.getActType(), type, level },
      then,
    );
  }

  // Progress

  private get isRunning() {
    return ModelManager.ActivityModel.hasActivity(this.getActType());
  }

  /**
   * Tasks with `pay` 0 are open to everyone, all others only to players who bought the pass.
   */
  isAvailable({ pay }: Task) {
    return pay === 0 || !!this.taskData?.isSenior;
  }

  /** Otherwise, more experience is useless. */
  get isBelowTop() {
    // Looks for a table row of the next level. If the table ends at level 50, a player at 50 has
    // no row 51 and is at the top.
    return (this.taskData?.level ?? 0) + 1 in this.getLevelConfigs();
  }

  // Red dots

  getRedBuy() {
    return `V_ACTIVITY_${this.getActType()}_BUY` as const;
  }

  getRedReward() {
    return `V_ACTIVITY_${this.getActType()}_REWARD` as const;
  }

  getRedTask() {
    return `V_ACTIVITY_${this.getActType()}_TASK` as const;
  }

  redCheck() {
    // Before the data have arrived or while the activity isn't running, the dots keep their last
    // values.
    if (!this.taskData || !this.isRunning) return;
    const { level = 0, commonLevel = 0, seniorLevel = 0, isSenior = false } = this.taskData;
    const isReady = (task: Task) => this.records.stateOf(task) === TaskState.Ready && this.isAvailable(task);
    const tasks: Task[] = Object.values(this.getTaskConfigs());
    // At the top level, finished tasks light no dot, as their experience would bring nothing.
    RedManager.updateValue(this.getRedTask(), this.isBelowTop && tasks.some(isReady));
    // At level 5 with `commonLevel` 5 and `seniorLevel` 0, the dot is lit only for a player who
    // bought the pass.
    RedManager.updateValue(this.getRedReward(), commonLevel < level || (isSenior && seniorLevel < level));
    // Buying the pass ends its mark as new, even if the window was never opened.
    if (isSenior) RedManager.updateNews(this.getRedBuy(), false);
    else RedManager.checkOnceRed(this.getRedBuy());
  }

  /**
   * Reacts to any module, not just its own. That is harmless, because `redCheck` returns early
   * unless the pass has data and is running.
   */
  module_open() {
    this.redCheck();
  }
}

/** Unlocks later than the first pass, and runs beside it. */
export class WarOrder2Model extends WarOrderModel {
  protected override readonly progressTextKey = "warorder_reachedTasks2";

  /**
   * Requests, the filter for pushes, the remaining time and the names of the red dots all depend
   * on this type, which keeps the two passes apart.
   */
  override getActType() {
    return ActivityType.WarOrder2;
  }

  override getPlayType() {
    return GamePlayType.WarOrder2;
  }

  override getPath() {
    return "UI/Activity/WarOrder2/";
  }

  override getConfig() {
    return DynamicConfigData.t_WarOrder2;
  }

  override getLevelConfig() {
    return DynamicConfigData.t_WarOrderLevel2;
  }

  /**
   * The rounds of the three tables belong together: `getRound` picks the round from `getConfig`,
   * and the levels and tasks are looked up with the same number.
   */
  override getTaskConfig() {
    return DynamicConfigData.t_WarOrderTask2;
  }
}
