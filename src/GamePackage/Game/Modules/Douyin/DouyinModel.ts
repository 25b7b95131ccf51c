/*
 * Tracks four one-time tasks, each with a server record whose status 1 means that the reward has
 * been claimed, and works out which home buttons, red dots and login popup may appear. Server
 * pushes and successful claims both write to the record that the tasks table names, and then
 * refresh the dots. Whether a task has been done is known from elsewhere: from the launch options
 * for the side bar, and from flags stored on the device for the social page and the recording.
 */
import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  ActivityType,
  DateUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  rewardState,
  TaskState,
} from "#game";
import { host } from "#host";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

declare global {
  interface Models {
    DouyinModel: DouyinModel;
  }
  interface RedDots {
    M_ADD_TABLE: true;
  }
}

type DouyinTaskRecord = NonNullable<Pushes["Activity_UpdateData"]["douyin"]>;

/** Of the side bar's window. */
const SHOWN_DAY_KEY = "DouyinOpen";
const VISITED_KEY = "FacebookComplete";
/** Nothing sets this key: the reward for sharing a screen recording is claimed at once. */
const SHARED_KEY = "dyRecordComplete";

/**
 * Ties each activity type to the field with its record, so that pushes and claims find it the same
 * way. A new task needs an entry here, or its pushes are ignored.
 */
const tasks = {
  [ActivityType.Douyin]: "taskData",
  [ActivityType.Douyin1]: "tableTaskData",
  [ActivityType.Facebook]: "facebookData",
  [ActivityType.Douyin2]: "recordData",
} as const;
type TaskType = keyof typeof tasks;
const isTask = (type: number): type is TaskType => type in tasks;

/**
 * One-time rewards for opening the game from the app's side bar, adding it to the desktop, visiting its social page,
 * and sharing a screen recording.
 */
export class DouyinModel extends BaseModel {
  taskData: DouyinTaskRecord = { status: 0 };
  tableTaskData: DouyinTaskRecord = { status: 0 };
  facebookData: DouyinTaskRecord = { status: 0 };
  recordData: DouyinTaskRecord = { status: 0 };
  /** Whether the app has a side bar from which the game can be opened. */
  isOpen = false;
  /** Whether the player has opened the game from the side bar. */
  isFinish = false;

  override init() {
    ModelManager.GiftModel.loginPopupSources.push(() => this.loginPopups());
    this.checOpen();
  }

  Activity_UpdateData(_event: string, { type, douyin }: Pushes["Activity_UpdateData"]) {
    if (!isTask(type)) return;
    // The default keeps status defined if the push carries no record: undefined spreads to nothing
    // and leaves 0, while a status of 1 overrides it.
    this[tasks[type]] = { status: 0, ...douyin };
    this.redCheck();
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  module_open() {
    this.redCheck();
  }

  /**
   * isOpen follows the app's latest answer, but isFinish is only set here, not cleared, so a later
   * check can't take back a visit already recognised. The callback runs only if the launch came
   * from the side bar.
   */
  checOpen(callback?: () => void) {
    SDKUtil.checkScene((hasSideBar) => {
      this.isOpen = hasSideBar;
      if (!hasSideBar || !SDKUtil.isFromSideBar()) return;
      this.isFinish = true;
      callback?.();
    });
  }

  /**
   * Success doesn't set isFinish: that takes a launch from the side bar, which checOpen detects.
   */
  openDouyin(callback: () => void) {
    SDKUtil.navigateToScene(
      () => {
        callback();
        this.redCheck();
      },
      () => {
        this.isFinish = false;
      },
    );
  }

  // Claiming rewards

  reqGetReward(callback?: () => void) {
    this.claim(ActivityType.Douyin, callback);
  }

  reqGetReward2() {
    this.claim(ActivityType.Douyin1);
  }

  reqGetReward3(callback?: () => void) {
    this.claim(ActivityType.Facebook, callback);
  }

  /** The server rewards only the first shared recording. */
  reqGetWardByRecord() {
    this.claim(ActivityType.Douyin2);
  }

  recording_shared() {
    this.reqGetWardByRecord();
  }

  /** The connection may have died while the player was in another app. */
  private claim(type: TaskType, callback?: () => void) {
    RPCReq.sendReliably("Activity_DouyinActivity_GetReward", { activityType: type }, () => {
      // Set only after the server's answer, and before redCheck, so that the dots already see the
      // reward as claimed.
      this[tasks[type]].status = 1;
      this.redCheck();
      callback?.();
      Dispatcher.dispatchEvent("activity_update");
    });
  }

  // Current state

  getIsOpen() {
    return isOpen(ModuleId.Douyin) && this.isOpen && this.taskData.status === 0;
  }

  getTableIsOpen() {
    const canAdd = host.app?.addShortcut !== undefined;
    return isOpen(ModuleId.AddTable) && canAdd && this.tableTaskData.status === 0;
  }

  /**
   * Unlike the side bar and desktop tasks, this one stays open after its reward has been claimed.
   */
  getFacebookIsOpen() {
    return isOpen(ModuleId.Facebook) && LoadingConfig.isOverseasGame();
  }

  getRecordIsOpen() {
    return isOpen(ModuleId.DouyinRecord) && host.app?.getGameRecorderManager !== undefined;
  }

  getStatus() {
    return taskStateOf(this.taskData, this.isFinish);
  }

  getFacebookStatus() {
    return taskStateOf(this.facebookData, FileCacheManager.getIntForKey(VISITED_KEY, 0) === 1);
  }

  getRecordStatus() {
    return taskStateOf(this.recordData, FileCacheManager.getIntForKey(SHARED_KEY, 0) === 1);
  }

  markVisited() {
    FileCacheManager.setIntForKey(VISITED_KEY, 1);
    this.redCheck();
  }

  serverTime_crossDay() {
    this.redCheck();
  }

  /**
   * Open and Ready exclude each other, so at most one of the two social page dots is lit. A task
   * that isn't open has its dots switched off.
   */
  redCheck() {
    const [bar, page] = [this.getIsOpen(), this.getFacebookIsOpen()];
    if (bar) RedManager.checkDayRed("M_DOUYIN_DAY");
    else RedManager.updateValue("M_DOUYIN_DAY", false);
    RedManager.updateValue("M_DOUYIN_REWARD", bar && this.getStatus() === TaskState.Ready);
    RedManager.updateValue("M_ADD_TABLE", this.getTableIsOpen());
    RedManager.updateValue("M_FACEBOOK_DO", page && this.getFacebookStatus() === TaskState.Open);
    RedManager.updateValue("M_FACEBOOK_REWARD", page && this.getFacebookStatus() === TaskState.Ready);
  }

  private loginPopups() {
    // Compares day numbers, so the window stops popping up for the rest of a day once markShown
    // has stored that day's number.
    const isShown = FileCacheManager.getIntForKey(SHOWN_DAY_KEY, 0) === DateUtil.getOppostieDays();
    return this.getIsOpen() && !isShown
      ? [{ view: ModuleId.Douyin.view, args: {}, actKey: SHOWN_DAY_KEY }]
      : [];
  }

  markShown() {
    FileCacheManager.setIntForKey(SHOWN_DAY_KEY, DateUtil.getOppostieDays());
    RedManager.checkDayRed("M_DOUYIN_DAY", true);
  }
}

const isOpen = ({ id }: { id: number }) => ModuleUtil.isOpen(id);

const taskStateOf = ({ status }: DouyinTaskRecord, isDone: boolean) => rewardState(isDone, status === 1);
