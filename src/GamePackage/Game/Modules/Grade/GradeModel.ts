/*
 * Keeps the player's grade, qi and task progress, and turns server messages into events, red dots
 * and a guide. Login stores the record first and announces it later; afterwards, pushes change the
 * qi or single tasks, and replies bring a new grade. Red dots are computed again after each of
 * these changes. Windows read the getters, send requests through the model and redraw on its
 * events.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  type BigNum,
  BigNumUtil,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  RedManager,
  startGuideOnce,
  TaskProgress,
  type TaskRecord,
  TaskState,
  taskStateOf,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    /** Progress towards the next grade. Qi is grade experience. */
    Grade_updateExp: [percent: number, qi: BigNum, cost: BigNum];
    /** The player's grade was loaded or has changed, or one of its tasks was finished or claimed. */
    Grade_updateData: [task?: TaskRecord];
    GradeView_update: [cause: TaskRecord | Requests["Duty_GetTaskReward"]["reply"]];
  }
  interface Models {
    GradeModel: GradeModel;
  }
}

/** Doesn't consider the qi, which the server checks. */
export enum GradeState {
  /**
   * GradeView passes these numbers on as page values, so they have to match the pages of its
   * `state` controller.
   */
  TasksOpen = 0,
  Ready = 1,
  Highest = 2,
}

export class GradeModel extends BaseModel {
  /** Undefined until login. */
  taskData?: Records["DutyRecord"];
  readonly records = new TaskProgress(GamePlayType.Duty, (record) => this.onTaskChanged(record));
  /**
   * Both pushes share one handler. These fields must stay below `records`, because class fields
   * are initialized in order.
   */
  readonly Record_SyncProgress = this.records.take;
  readonly Record_SyncRewardStatus = this.records.take;

  /** @published */
  getTaskRecordsData(recordId: number) {
    return this.records.getTaskRecordsData(recordId);
  }
  private hasGuided = false;

  /**
   * Only stores the data. Red dots and events wait for `loginPlayerDataFinish`.
   */
  loginPlayerDataShare({ duty }: Records["PlayerBaseData"]) {
    this.take(duty);
  }

  loginPlayerDataFinish() {
    this.redCheck();
    Dispatcher.dispatchEvent("Grade_updateData");
  }

  /** Training has given the player qi. */
  Duty_Expupdate(_event: string, { d_exp }: Pushes["Duty_Expupdate"]) {
    // Ignores messages without qi and those that arrive before the login data. The string "0" is
    // truthy and passes.
    if (!d_exp || !this.taskData) return;
    this.taskData.d_exp = d_exp;
    const [qi, cost] = [d_exp, this.grade?.cost].map(BigNumUtil.strToBig);
    Dispatcher.dispatchEvent("Grade_updateExp", this.getExpPercent(), qi, cost);
    this.redCheck();
    this.checkGuide();
  }

  /**
   * The reply isn't written into the task records here; they change only through `records`.
   */
  reqGettReward(recordId: number) {
    RPCReq.sendConcurrently("Duty_GetTaskReward", { recordId }, (reply) => {
      this.redCheck();
      Dispatcher.dispatchEvent("GradeView_update", reply);
    });
  }

  /** `onFailed` is called if the grade didn't change, for any reason. */
  reqLevelUp(then?: (duty: Records["DutyRecord"]) => void, onFailed?: () => void) {
    const onRaised = ({ duty }: Requests["Duty_LevelUp"]["reply"]) => {
      // A reply without a record counts as a failure.
      if (!duty) return onFailed?.();
      // Must come before `then`, so that the callback already sees the new grade, for example when
      // it asks `isMaxLevel`.
      this.take(duty);
      then?.(duty);
      this.redCheck();
      Dispatcher.dispatchEvent("Grade_updateData");
      Dispatcher.dispatchEvent("module_check");
    };

    RPCReq.sendOrUndo("Duty_LevelUp", {}, onRaised, onFailed);
  }

  get grade(): Tables["t_Grade"] | undefined {
    return DynamicConfigData.t_Grade[this.getCurLevel()];
  }

  get nextGrade(): Tables["t_Grade"] | undefined {
    return DynamicConfigData.t_Grade[this.getCurLevel() + 1];
  }

  get tasks() {
    return this.grade?.taskId.map((id) => DynamicConfigData.t_GradeTask[id]) ?? [];
  }

  /**
   * Before login, and for a record without a level, the grade is 1.
   */
  getCurLevel() {
    return this.taskData?.level ?? 1;
  }

  getCurExp() {
    return this.taskData?.d_exp ?? "0";
  }

  /** Of the next grade's price; may be above 100. */
  getExpPercent() {
    return BigNumUtil.getPercent(this.getCurExp(), this.grade?.cost);
  }

  /**
   * The end of the table sets the limit: a grade is the highest if no row follows it.
   */
  isMaxLevel() {
    return !this.nextGrade;
  }

  /**
   * Tasks count as finished even if their rewards are unclaimed, since only open ones are in the
   * way. The check for a grade row is needed because an empty task list would otherwise pass as
   * finished.
   */
  checkTaskFinish() {
    return !!this.grade && this.countTasks(TaskState.Open) === 0;
  }

  checkCanLevelUp() {
    if (this.isMaxLevel()) return GradeState.Highest;
    return this.checkTaskFinish() ? GradeState.Ready : GradeState.TasksOpen;
  }

  getTaskGotInfo() {
    // The highest grade leads nowhere, so its tasks aren't counted even if its row lists some.
    if (this.isMaxLevel()) return { taskNum: 0, gotNum: 0 };
    return { taskNum: this.tasks.length, gotNum: this.countTasks(TaskState.Claimed) };
  }

  /** Levels at which the career (class) advances. */
  getNextTransferLv() {
    const levels = Object.values(DynamicConfigData.t_Career).map(({ transferLv = 0 }) => transferLv);
    const curLv = ModelManager.PlayerModel.level;
    // The comparison is strict, so a level just reached no longer counts as the next. With
    // advances at 30 and 60, level 30 gives 60, while level 60 gives `isMax` and -1. Without that
    // case Math.min would return Infinity.
    const above = levels.filter((level) => level > curLv);
    const isMax = above.length === 0;
    return { isMax, curLv, nextLv: isMax ? -1 : Math.min(...above), maxLv: Math.max(...levels) };
  }

  /**
   * Replaces everything at once, including the task records. No record means an empty one: grade 1
   * without qi.
   */
  private take(duty: Records["DutyRecord"] = {}) {
    this.taskData = duty;
    this.records.reset(duty.records);
  }

  private onTaskChanged(record: TaskRecord) {
    this.redCheck();
    Dispatcher.dispatchEvent("GradeView_update", record);
    Dispatcher.dispatchEvent("module_check");
    const state = taskStateOf(record);
    // Mere progress only updates the task list; `Grade_updateData` is kept for tasks that are
    // finished or claimed.
    if (state !== TaskState.Open) Dispatcher.dispatchEvent("Grade_updateData", record);
    if (state === TaskState.Claimed) this.checkGuide();
  }

  private countTasks(state: TaskState) {
    return this.tasks.filter((task) => this.records.stateOf(task) === state).length;
  }

  private redCheck() {
    RedManager.updateValue("M_Grade_task", this.countTasks(TaskState.Ready) > 0);
    // Unlike `checkCanLevelUp`, this dot also needs the full price in qi.
    const hasQi = this.getExpPercent() >= 100;
    RedManager.updateValue("M_Grade_up", hasQi && this.checkCanLevelUp() === GradeState.Ready);
  }

  /**
   * Called after new qi and after a claimed task, because either can be the last condition to be
   * met. It applies only to the first grade, and the flag stops further starts in this session.
   */
  private checkGuide() {
    if (this.hasGuided || this.getCurLevel() !== 1) return;
    if (this.getExpPercent() < 100 || !this.checkTaskFinish()) return;
    this.hasGuided = true;
    startGuideOnce("levelUpgrade");
  }
}
