import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  ActivityType,
  Alert,
  ConstConfiger,
  DateUtil,
  DynamicConfigData,
  hasClub,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
  rewardState,
  serverTime,
  TaskState,
} from "#game";
import { host } from "#host";
import { AgentConfiger } from "#login";
import { PHPUtil, RPCReq } from "#net";
import { settings } from "../../../../settings";
import { clubContent, newsTimeOf } from "./clubContent";

declare global {
  interface Models {
    GameClubModel: GameClubModel;
  }
}

type Task = Tables["t_GameCommunityTask"];
type ClubTaskRecord = Partial<Records["GameCommunityTask"]>;
/** How often the player has done each activity in the club, by its number there; for joining, the time. */
type Values = Map<number, number>;

const activityType = ActivityType.GameCommunity;
const JOINED = 1;
/** Older versions of the platform's app don't provide the club's data. */
const FIRST_VERSION = "2.25.4";
const SCOPE = "scope.gameClubData";
/**
 * Seconds between two requests to the platform. Retries, and requests when the player returns to the game, don't wait.
 */
const PAUSE = 5;

/** Storage keys for the day of the last visit, or the time of the latest news that were seen. */
export const LAST_SEEN_KEY = {
  opened: "GameClubOpen",
  tasks: "GameClub_task_Day",
  official: "GameClub_official",
  circle: "GameClub_Circle",
  hot: "GameClub_hot",
  qq: "GameClub_qq",
};

const seen = (key: string) => FileCacheManager.getIntForKey(key, 0);
const today = () => DateUtil.getOppostieDays();

/** The app can't forget a callback, so it gets only one. */
let listeningApp: typeof host.app;

function listenForReturn() {
  if (host.app === listeningApp) return;
  listeningApp = host.app;
  host.app?.onShow?.(() => ModelManager.GameClubModel.onReturn());
}

/** The game's community page ("club") in the platform's app. Players get rewards in the game for what they do there. */
export class GameClubModel extends BaseModel {
  taskRecords: Record<number, ClubTaskRecord> = {};
  private lastGetTime = -1;
  private hasShowFailedAlert = false;
  private isOpen = false;

  override init() {
    ModelManager.GiftModel.loginPopupSources.push(() => this.checkOpenView());
    listenForReturn();
  }

  /** The player may have been in the club. */
  onReturn() {
    if (this.isOpen) this.getGameClubData(true);
  }

  Activity_UpdateData(_event: string, { type, gameCommunity }: Pushes["Activity_UpdateData"]) {
    if (type !== activityType) return;
    if (gameCommunity?.records) this.taskRecords = gameCommunity.records;
    this.notifyChanged();
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  /** The operators' pictures and posts have been loaded. */
  gameclub_change() {
    this.redCheck();
  }

  gameClub_onViewRestore() {
    this.getGameClubData(true);
  }

  setIsOpen(isOpen: boolean) {
    this.isOpen = isOpen;
  }

  /** A popup at login. */
  private checkOpenView() {
    const { id, view } = ModuleId.GameClub;
    const away = today() - seen(LAST_SEEN_KEY.opened);
    const isDue = away !== 0 && away % ConstConfiger.getValueByKey("GamingCircles") === 0;
    const isAvailable = ModuleUtil.isOpen(id) && hasClub() && AgentConfiger.showGameClub();
    return isDue && isAvailable ? [{ view, args: {}, actKey: view }] : [];
  }

  // Tasks

  get tasks() {
    return Object.values(DynamicConfigData.t_GameCommunityTask);
  }

  get joinTask() {
    return this.tasks.find(({ recordEvent }) => recordEvent === JOINED)!;
  }

  progressOf({ recordId, count }: Task) {
    const { value = 0, isGet = false } = this.taskRecords[recordId] ?? {};
    return rewardState(value >= count, isGet);
  }

  reqGameClubReportValue(reports: Record<number, { taskId: number; value: number }>) {
    RPCReq.sendQuery("Activity_GameCommunity_ReportValue", { activityType, reports }, ({ records = {} }) => {
      this.taskRecords = records;
      this.notifyChanged();
    });
  }

  reqGameClubGetReward(taskId: number) {
    RPCReq.sendConcurrently("Activity_GameCommunity_GetReward", { activityType, taskId }, () => {
      this.taskRecords[taskId] = { ...this.taskRecords[taskId], isGet: true };
      this.notifyChanged();
    });
  }

  private notifyChanged() {
    Dispatcher.dispatchEvent("gameClub_taskUpdate");
    this.redCheck();
  }

  // Club data from the platform

  getAppId() {
    return settings.clubAppId;
  }

  /** Reports to the server what the platform knows. */
  getGameClubData(isRetry = false) {
    if (!host.app?.getGameClubData || !this.mayRequest(isRetry)) return;
    const types = [...new Set(this.tasks.map(({ recordEvent }) => recordEvent))];
    this.requestValues(
      types,
      (values) => this.report(values),
      (error) => {
        if (isRetry) return;
        // The app refuses with a plain record.
        if (error instanceof Error) this.requestProfile();
        else this.authorize();
      },
    );
  }

  /** Doesn't call back if the club's data was requested in the last few seconds. @published */
  isJoinGameClub(callback: (hasJoined: 0 | 1) => void) {
    if (this.mayRequest()) this.requestValues([JOINED], (values) => callback(values.get(JOINED) ? 1 : 0));
  }

  private mayRequest(isRetry = false) {
    const now = serverTime();
    if (!isRetry && now - this.lastGetTime < PAUSE) return false;
    this.lastGetTime = now;
    return true;
  }

  compareVersion(a: string, b: string) {
    return a.localeCompare(b, undefined, { numeric: true });
  }

  private requestValues(
    types: number[],
    onValues: (values: Values) => void,
    fail?: (error?: unknown) => void,
  ) {
    const { app } = host;
    const { openid, session_key } = app?.getStorageSync?.("xc_wxInfo") ?? {};
    if (this.compareVersion(app?.getAppBaseInfo?.()?.SDKVersion ?? FIRST_VERSION, FIRST_VERSION) < 0)
      app?.showModal?.({
        title: DynamicConfigData.Desc.common_tips,
        content: DynamicConfigData.Desc.GameClub_oldApp,
      });
    app?.getGameClubData?.({
      dataTypeList: types.map((type) => ({ type })),
      success: ({ encryptedData, iv, cloudID = "" }) =>
        PHPUtil.WxBizDataCrypt(
          encryptedData,
          iv,
          cloudID,
          this.getAppId(),
          openid,
          session_key,
          ({ dataList = [] }: { dataList?: { dataType: { type: number }; value: number }[] }) =>
            onValues(new Map(dataList.map(({ dataType, value }) => [dataType.type, value]))),
        ),
      fail,
    });
  }

  private report(values: Values) {
    const countedTasks = this.tasks.filter(({ recordEvent }) => values.has(recordEvent));
    const reports = countedTasks.map(({ recordId: taskId, recordEvent }) => {
      const value = values.get(recordEvent) ?? 0;
      return [taskId, { taskId, value: recordEvent === JOINED ? Math.min(value, 1) : value }];
    });
    if (reports.length > 0) this.reqGameClubReportValue(Object.fromEntries(reports));
  }

  private authorize() {
    const retry = () => this.getGameClubData(true);
    host.app?.authorize?.({ scope: SCOPE, success: retry, fail: () => this.offerSettings() });
  }

  /** A permission that was refused once can only be given in the app's settings. */
  private offerSettings() {
    if (this.hasShowFailedAlert) return;
    this.hasShowFailedAlert = true;
    Dispatcher.dispatchEvent("gameClub_hideBtn");
    Alert.show({
      text: DynamicConfigData.Desc.gameSetting_noGameClubThau,
      type: "yes_no",
      noClose: "yes",
      onYes: () => void host.app?.openSetting?.({}),
      onClose: () => {
        this.hasShowFailedAlert = false;
        Dispatcher.dispatchEvent("gameClub_showBtn");
      },
    });
  }

  private requestProfile() {
    host.app?.getUserProfile?.({
      desc: DynamicConfigData.Desc.GameClub_title,
      success: () => this.getGameClubData(true),
    });
  }

  // Red dots

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  checkTaskRed() {
    const ready = this.tasks.filter((task) => this.progressOf(task) === TaskState.Ready);
    const isDue = hasClub() && seen(LAST_SEEN_KEY.tasks) !== today();
    RedManager.updateValue("GameClub_joinReward", ready.includes(this.joinTask));
    RedManager.updateValue("GameClub_task", isDue || ready.some((task) => task !== this.joinTask));
  }

  private _redCheck() {
    this.checkTaskRed();
    const { gameCircleBanner, officialAccountBanner, hotPost, qqGroupBanner } = clubContent();
    const isNew = (key: string, time = seen(key)) => seen(key) !== time;
    RedManager.updateValue("GameClub_Circle", isNew(LAST_SEEN_KEY.circle, newsTimeOf(gameCircleBanner)));
    RedManager.updateValue("GameClub_hot", isNew(LAST_SEEN_KEY.hot, newsTimeOf(hotPost)));
    RedManager.updateValue("GameClub_QQ", isNew(LAST_SEEN_KEY.qq, newsTimeOf(qqGroupBanner)));
    RedManager.updateValue(
      "GameClub_Official",
      newsTimeOf(officialAccountBanner) !== undefined && isNew(LAST_SEEN_KEY.official, today()),
    );
  }
}
