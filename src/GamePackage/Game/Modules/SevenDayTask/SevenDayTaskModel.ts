/*
 * Keeps the progress of the weekly tasks and derives from it the current day, the time left, the
 * packs on sale and the red dots. Pushes from the server replace or change the data; each then
 * leads to a new check of the dots and an event for the window. Claims only send a request, and
 * their result comes back through the same pushes. The second week reuses all this with other
 * tables, keys and a shorter duration.
 */
import { BaseModel, Dispatcher, Scheduler, StringUtil } from "#core";
import {
  ActivityType,
  DAY,
  DynamicConfigData,
  GamePlayType,
  HOUR,
  hasFreePack,
  ModelManager,
  type RedKey,
  RedManager,
  serverTime,
  sortPacks,
  TaskProgress,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SevenDayTaskModel: SevenDayTaskModel;
    SecondWeekTaskModel: SecondWeekTaskModel;
  }
  interface EventNames {
    SevenDayTaskView_update: [];
    SevenDayGiftView_update: [];
  }
  interface RedDots {
    /** Seven-day tasks and their packs, by activity type and day. */
    [task: `V_ACTIVITY_${number}_Task_${number}`]: true;
    [gift: `V_ACTIVITY_${number}_Gift_${number}`]: true;
  }
}

export const DAYS = 7;
/** Seconds for which changed records are collected before the red dots are updated. */
const PAUSE = 1;

type Pack = Tables["t_ActivityGift"][number][number];
/** By day. */
type Tasks = Partial<Record<number, Tables["t_SevenTask"]>>;

/** Tasks, chests and packs of a player's first week. */
export class SevenDayTaskModel extends BaseModel {
  /**
   * Undefined while the event isn't running, which also turns off the dots of all days.
   */
  taskData?: Records["SevenDayTask"];
  /** From 1. Continues to count after the seventh. */
  curDay = 1;
  /**
   * Days from the start to the close. With 14, a week remains after the last day's tasks are
   * unlocked.
   */
  maxDay = 14;
  protected readonly type: ActivityType = ActivityType.SevenDayTask;
  protected readonly pointKey: RedKey = "V_ACTIVITY_Point";
  readonly records = new TaskProgress(GamePlayType.SevenDayTask, () => {});
  private refresh?: object;

  get tasks(): Tasks {
    return DynamicConfigData.t_SevenTask;
  }

  get stages() {
    return Object.values(DynamicConfigData.t_SevenStage);
  }

  Activity_UpdateData(_event: string, { type, endState, sevenDayTask }: Pushes["Activity_UpdateData"]) {
    if (type !== this.type) return;
    // A push without task data still counts as running, but the start time of 0 keeps `isOpen`
    // false.
    this.taskData = endState ? undefined : (sevenDayTask ?? { activeSec: 0, records: {} });
    // A copy, and an empty one after the end, so no old records remain.
    this.records.reset({ ...this.taskData?.records });
    this.update();
  }

  serverTime_crossDay() {
    // `curDay` isn't a live value: without this, the new day's tasks would stay locked until the
    // next push or redraw.
    if (this.taskData) this.update();
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    // `take` must run first, even while an update is waiting: the record is stored at once and
    // only the redraw is put off. Ten records within a second cause one update.
    if (!this.take(event, record) || this.refresh) return;
    this.refresh = Scheduler.scheduleOnce(PAUSE, () => {
      this.refresh = undefined;
      this.tasksChanged();
    });
  }

  Record_SyncRewardStatus(event: string, record: Pushes["Record_SyncRewardStatus"]) {
    // Not delayed, so a claimed reward is seen at once.
    if (this.take(event, record)) this.tasksChanged();
  }

  private take(event: string, record: Pushes["Record_SyncProgress"] | Pushes["Record_SyncRewardStatus"]) {
    if (record.gamePlayType !== GamePlayType.SevenDayTask || !this.taskData) return false;
    this.records.take(event, record);
    return true;
  }

  private update() {
    // Called for its effect on `curDay`, which the red dots read through `openDays`. It has to
    // come before them.
    this.getTaskLeftTime();
    this.tasksChanged();
    Dispatcher.dispatchEvent("SevenDayGiftView_update");
  }

  private tasksChanged() {
    this.redCheck();
    Dispatcher.dispatchEvent("SevenDayTaskView_update");
  }

  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }

  // Time. All days are those of the server's time zone.

  /** As text. Also updates `curDay`. */
  getTaskLeftTime() {
    const { ServerTimeModel } = ModelManager;
    this.curDay = ServerTimeModel.getDay(this.taskData?.activeSec ?? serverTime()) + 1;
    const left = this.getTaskLeftTimeSec();
    const { sevenDay_pass1, sevenDay_pass2 } = DynamicConfigData.Desc;
    const hours = Math.floor(left / HOUR);
    // With 3 days and 5 hours left, `hours` is 77 and 77 % 24 gives 5. At one day or less only
    // hours are shown, so exactly one day reads as 24, and the last minutes still read as 1.
    return left > DAY
      ? StringUtil.format(sevenDay_pass1, Math.floor(left / DAY)) +
          StringUtil.format(sevenDay_pass2, hours % 24)
      : StringUtil.format(sevenDay_pass2, Math.max(1, hours));
  }

  getTaskLeftTimeSec() {
    // Never negative, unlike `remainTime`, which falls below 0 once the event is over.
    return this.taskData?.activeSec ? Math.max(0, this.remainTime()) : 0;
  }

  isOpen() {
    const activeSec = this.taskData?.activeSec;
    // A start time in the future counts as closed, as does a missing one.
    return !!activeSec && activeSec <= serverTime() && this.remainTime() > 0;
  }

  remainTime() {
    return (this.taskData?.activeSec ?? 0) + this.maxDay * DAY - serverTime();
  }

  get openDays() {
    // `curDay` may reach 14, but there are tasks and packs for seven days only.
    return Math.min(this.curDay, DAYS);
  }

  // Packs

  getGiftBuyTimes(id: number) {
    return this.taskData?.shop?.[id]?.times ?? 0;
  }

  /** By day, sold-out ones last. */
  getGifts(type: ActivityType = this.type) {
    const timesBought = (id: number) => this.getGiftBuyTimes(id);
    const byDay = new Map<number, Pack[]>();
    for (const pack of Object.values(DynamicConfigData.t_ActivityGift[type]?.[1] ?? {})) {
      // The first lock condition holds the day from which the pack can be bought.
      const day = pack.lock[0].val;
      byDay.set(day, [...(byDay.get(day) ?? []), pack]);
    }
    // Replacing the value of an existing key while looping over a Map is allowed and adds no
    // further round.
    for (const [day, packs] of byDay) byDay.set(day, sortPacks(packs, timesBought));
    return byDay;
  }

  // Claiming rewards. They arrive by push.

  reqTaskReward(activityType = this.type) {
    // Names no single task: the button for all and the button of one row send the same request.
    RPCReq.send("Activity_SevenDayTask_GetTaskReward", { activityType, taskId: 0 });
  }

  reqPointReward(activityType = this.type) {
    RPCReq.send("Activity_SevenDayTask_GetProcessReward", { activityType, id: 0 });
  }

  get readyStages() {
    const { point = 0, reward = [] } = this.taskData ?? {};
    // Opened chests are recorded by their points, not their position. With chests at 20, 40 and
    // 60, 45 points and [20] opened, only the one at 40 is ready.
    return this.stages.filter(({ num }) => num <= point && !reward.includes(num));
  }

  redCheck() {
    const gifts = this.getGifts();
    const timesBought = (id: number) => this.getGiftBuyTimes(id);
    for (let day = 1; day <= DAYS; day++) {
      // Days that are locked are written as false too, so dots from an earlier state go out.
      const isOn = !!this.taskData && day <= this.openDays;
      const tasks = Object.values(this.tasks[day] ?? {});
      const isReady = isOn && this.records.hasReady(tasks);
      RedManager.updateValue(`V_ACTIVITY_${this.type}_Task_${day}`, isReady);
      RedManager.updateValue(
        `V_ACTIVITY_${this.type}_Gift_${day}`,
        isOn && hasFreePack(gifts.get(day) ?? [], timesBought),
      );
    }
    RedManager.updateValue(this.pointKey, this.readyStages.length > 0);
  }
}

/**
 * Takes over the behaviour of the first week and changes only what the overrides name. It closes
 * after seven days, so unlike the first week it leaves no extra time.
 */
export class SecondWeekTaskModel extends SevenDayTaskModel {
  override maxDay = DAYS;
  protected override readonly type = ActivityType.SecondWeekTask;
  protected override readonly pointKey = "V_ACTIVITY_40_Point";

  override get tasks(): Tasks {
    return DynamicConfigData.t_SecondWeekTask;
  }

  override get stages() {
    return Object.values(DynamicConfigData.t_SecondWeekStage);
  }
}
