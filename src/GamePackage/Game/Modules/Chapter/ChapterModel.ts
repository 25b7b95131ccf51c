import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  canAutoOpen,
  DynamicConfigData,
  earnByVideo,
  FightAttrType,
  HOUR,
  isPlayerFree,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  serverTime,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    chapter_up: [reached: number];
  }
  interface Models {
    ChapterModel: ChapterModel;
  }
}

export type OfflineIncome = Requests["Chapter_GetOfflineHangReward"]["reply"];

/** Seconds between requests for the idle income, and between updates of its display. */
const REQUEST_INTERVAL = 300;
const UPDATE_INTERVAL = 60;
/** Reaching one of these chapters is reported to the platform's statistics. */
const MILESTONES = [2, 11, 21, 31];

/** Chapter progress and idle income. */
export class ChapterModel extends BaseModel {
  /** 0 before login. */
  ChapterId = 0;
  ChapterMaxId = 0;
  /** Whether the boss had beaten the player when the chapter's data was last loaded. */
  bossFlag = false;
  /** The one that the chapter battle is running. */
  fightId = 0;
  /** `onlineCoin`: idle income that the server has calculated. `calSec`: idle seconds that it doesn't include yet. */
  calSec = 0;
  onlineCoin = 0;
  /** Videos watched today for idle income, and the server time of the last one in seconds. */
  advertTimes = 0;
  advertSec = 0;
  showMainUIButton = false;
  /** There was offline income when the player last logged in or returned to the game. */
  showOfflineHangReward = false;
  /** Unclaimed; from the server's last reply. */
  offlineIncome?: OfflineIncome;
  /** Time in which the player has earned it. Fixed when it arrives, because later chapters pay more. */
  offlineSeconds = 0;

  private hadOpenHangUp = false;
  /** Server time up to which idle seconds were counted, and of the last regular request for the income, in seconds. */
  private countedAt = 0;
  private requestedAt = 0;
  private countTimer?: ScheduleHandle;

  loginPlayerDataShare({ chapter }: Records["PlayerBaseData"]) {
    if (!chapter) return;
    this.store(chapter);
    this.calSec = chapter.calSec;
    this.advertSec = chapter.advertSec;
  }

  loginPlayerDataFinish() {
    if (!this.ChapterId) return;
    this.setHangTime();
    this.setOfflineHangTime();
    this.checkShowHangupView();
    Dispatcher.dispatchEvent("chaper_adverStateChange");
    Dispatcher.dispatchEvent("Battle_Chapter_Start");
    Dispatcher.dispatchEvent("module_check");
    Dispatcher.dispatchEvent("chapter_id_changed");
  }

  override clear() {
    Scheduler.unschedule(this.countTimer);
    super.clear();
  }

  /** `isWanted`: as in `RPCReq.sendQuery`. */
  updateChapterData(
    onStored?: () => void,
    onNotified?: () => void,
    checksModules = true,
    isWanted?: () => boolean,
  ) {
    const onReply = ({ info }: Requests["Chapter_QueryChapterInfo"]["reply"]) => {
      this.store(info);
      onStored?.();
      this.setAdverTime(info.advertSec);
      Dispatcher.dispatchEvent("chapter_id_changed");
      onNotified?.();
      if (checksModules) Dispatcher.dispatchEvent("module_check");
    };
    RPCReq.sendQuery("Chapter_QueryChapterInfo", {}, onReply, undefined, isWanted);
    this.setHangTime();
  }

  /** `ChapterMaxId` then has no table row. */
  get hasWonAll() {
    return !DynamicConfigData.t_Chapter[this.ChapterMaxId];
  }

  private store({ id, maxId, advertTimes, bossFlag }: Records["ChapterInfo"]) {
    this.ChapterId = id;
    this.ChapterMaxId = maxId;
    this.advertTimes = advertTimes;
    this.bossFlag = bossFlag;
  }

  setProgress({ id, maxId }: Requests["Chapter_EndChapter"]["reply"]) {
    const isFurther = maxId > this.ChapterMaxId;
    this.ChapterId = id;
    this.ChapterMaxId = maxId;
    Dispatcher.dispatchEvent("module_check");
    Dispatcher.dispatchEvent("chapter_id_changed");
    if (isFurther) Dispatcher.dispatchEvent("chapter_up", maxId);
  }

  chapter_up(_event: string, reached: number) {
    if (MILESTONES.includes(reached)) {
      const { chapterPoint, num } = DynamicConfigData.t_Chapter[reached - 1];
      SDKUtil.eventTrack(`clear_stage_${chapterPoint}-${num}`);
    }
    const { ActivityModel, GiftModel } = ModelManager;
    const offersFirstRecharge =
      !SDKUtil.isIosReview() &&
      GiftModel.getFirstRechargeChapterList().includes(reached) &&
      ActivityModel.hasActivity(ActivityType.NewFirstRecharge) &&
      !GiftModel.getIsBuyFirstRecharge();
    GiftModel.closeFirstRechargeCheckGiftPanel = reached;
    if (offersFirstRecharge) GiftModel.offerFirstRecharge();
    else if (!this.showsMap(reached - 1, reached)) GiftModel.checkGiftPanelView(reached);
  }

  showsMap(from: number, to: number) {
    return this.leadsToNewPoint(from, to) && canAutoOpen();
  }

  leadsToNewPoint(from: number, to: number) {
    const { t_Chapter } = DynamicConfigData;
    return !!t_Chapter[to] && t_Chapter[to].chapterPoint !== t_Chapter[from].chapterPoint;
  }

  /** Seconds. */
  get autoChallengeDelay() {
    return ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.AutoChallengeBoss, true);
  }

  checkAutoChallengeBoss() {
    return ModelManager.SpeedPrivilegeModel.repeatsBossFights;
  }

  // Idle income

  /** Gold per minute while the player is online. */
  getChapterCoinIncome(chapterId: number) {
    return fightOf(chapterId)?.coinIncome1 ?? 0;
  }

  getChapterOfflineCoinIncome(chapterId: number) {
    return fightOf(chapterId)?.coinIncome ?? 0;
  }

  /** Stamina per hour. */
  geteQuipAutoCoinIncome(chapterId: number) {
    const seconds = fightOf(chapterId)?.equipAutoRefineTime;
    return seconds ? HOUR / seconds : 0;
  }

  /** Seconds. */
  get idleLimit() {
    const more = Number(ModelManager.PlayerRoleModel.getAttrValue(FightAttrType.hangLimitAdd));
    return 60 * (DynamicConfigData.t_ChapterConst[0].maxRewardTime + more);
  }

  /** Seconds for which idle income has accumulated. */
  getTotalOnlineTime() {
    const rate = this.getChapterCoinIncome(this.ChapterId);
    return this.calSec + (rate > 0 ? (60 * this.onlineCoin) / rate : 0);
  }

  updateOnline(seconds: number, coin: string | number) {
    this.calSec = seconds;
    this.onlineCoin = Number(coin);
  }

  reqIncome(onReply: (income: Requests["Chapter_GetHangReward"]["reply"]) => void) {
    RPCReq.sendQuery("Chapter_GetHangReward", {}, onReply);
  }

  reqGetHangReward() {
    this.reqIncome(({ calSec, coin }) => {
      this.updateOnline(calSec, coin);
      Dispatcher.dispatchEvent("chaper_hangUpStateChange");
    });
  }

  /** Also empties the home screen's treasure chest, even if the window was closed meanwhile. */
  reqReceiveHangReward(onPaid: (income: Requests["Chapter_ReceiveHangReward"]["reply"]) => void) {
    RPCReq.sendOrder("Chapter_ReceiveHangReward", {}, (income) => {
      this.updateOnline(0, 0);
      this.setHangTime();
      onPaid(income);
    });
  }

  setHangTime() {
    if (!this.countTimer) {
      this.countedAt = this.requestedAt = serverTime();
      this.reqGetHangReward();
    }
    this.countTimer ??= Scheduler.scheduleLasting(() => this.count(), 1);
    this.showMainUIButton = true;
    Dispatcher.dispatchEvent("chaper_hangUpStateChange");
  }

  /**
   * By the server's clock, because the game's clock loses time in long frames. Requests the income regularly: otherwise
   * a player who kills no monsters would count as offline.
   */
  private count() {
    const now = serverTime();
    const updatesBefore = Math.floor((this.countedAt - this.requestedAt) / UPDATE_INTERVAL);
    this.calSec += Math.max(0, now - this.countedAt);
    this.countedAt = now;
    if (now - this.requestedAt >= REQUEST_INTERVAL) {
      this.requestedAt = now;
      this.reqGetHangReward();
    } else if (Math.floor((now - this.requestedAt) / UPDATE_INTERVAL) > updatesBefore)
      Dispatcher.dispatchEvent("chaper_hangUpStateChange");
  }

  // Offline income

  /** If there is more offline income than before, its window opens again. */
  APP_ENTER_FOREGROUND() {
    if (!this.ChapterId) return;
    this.setOfflineHangTime();
    this.reqGetHangReward();
  }

  reqOfflineIncome(onReply: (income: OfflineIncome, before?: OfflineIncome) => void) {
    RPCReq.sendQuery("Chapter_GetOfflineHangReward", {}, (income) => {
      const before = this.offlineIncome;
      const coins = Number(income.coin) - Number(before?.coin ?? 0);
      const perMinute = this.getChapterOfflineCoinIncome(this.ChapterId);
      this.offlineIncome = income;
      this.offlineSeconds =
        (before ? this.offlineSeconds : 0) + (perMinute > 0 ? Math.round((60 * coins) / perMinute) : 0);
      onReply(income, before);
    });
  }

  reqReceiveOfflineIncome(onPaid: (income: Requests["Chapter_OffineReceiveHangReward"]["reply"]) => void) {
    RPCReq.sendOrder("Chapter_OffineReceiveHangReward", {}, (income) => {
      this.offlineIncome = undefined;
      onPaid(income);
    });
  }

  setOfflineHangTime() {
    this.reqOfflineIncome(({ coin }, before) => {
      if (Number(coin) > Number(before?.coin ?? 0)) this.hadOpenHangUp = false;
      this.showOfflineHangReward = Number(coin) > 0;
      this.checkShowHangupView();
    });
  }

  /** Whether its window is about to open. */
  get isOfflineIncomeDue() {
    const isDue = this.showOfflineHangReward && !this.hadOpenHangUp && !SDKUtil.isVerifyApp();
    return isDue && ModuleUtil.isOpen(ModuleId.OfflineHang.id);
  }

  /** Opens the offline income window if the player is free, but again only if there is more income. */
  checkShowHangupView() {
    if (SDKUtil.isVerifyApp()) return;
    const { id } = ModuleId.OfflineHang;
    // After a login it opens behind the login screen, so that the player sees it first. An open one is updated.
    const isFree = isPlayerFree(
      ViewManager.getView("LoginView") || ViewManager.getView("OfflineHangView") || undefined,
    );
    if (this.isOfflineIncomeDue && ModelManager.LoginModel.mainUIInited && isFree) {
      this.hadOpenHangUp = true;
      ModuleUtil.openModule(id);
    }
    ModelManager.GiftModel.mayOpenLoginPopups = true;
  }

  /** Whether `checkShowHangupView` has run since the login; false while an app store reviews the build. @published */
  get haveOpenOffLine() {
    return ModelManager.GiftModel.mayOpenLoginPopups;
  }

  view_close() {
    if (this.showOfflineHangReward && !this.hadOpenHangUp)
      Scheduler.scheduleOnce(0.1, () => this.checkShowHangupView());
  }

  MainUIView_delay() {
    Scheduler.scheduleOnce(0.1, () => this.checkShowHangupView());
  }

  MainTask_update() {
    this.checkShowHangupView();
  }

  // Videos

  /** Videos left today, and seconds until the next one can be watched. */
  get video() {
    const { maxVideo, videoCd } = DynamicConfigData.t_ChapterConst[0];
    const since = serverTime() - this.advertSec;
    return { left: maxVideo - this.advertTimes, wait: Math.max(0, 60 * videoCd - Math.max(0, since)) };
  }

  /** What watching a video would give now. */
  reqVideoIncome(onReply: (income: Requests["Chapter_GetAdvertReward"]["reply"]) => void) {
    RPCReq.sendQuery("Chapter_GetAdvertReward", {}, onReply);
  }

  /** Pays two hours of idle income. */
  earnVideoIncome(
    play: (onWatched: () => void) => void,
    onPaid: (income: Requests["Chapter_ReceiveAdvertReward"]["reply"]) => void,
  ) {
    earnByVideo(play, "Chapter_ReceiveAdvertReward", {}, (income) => {
      onPaid(income);
      this.advertTimes++;
      this.setAdverTime(serverTime());
    });
  }

  setAdverTime(seconds: number) {
    this.advertSec = Math.max(this.advertSec, seconds);
    Dispatcher.dispatchEvent("chaper_adverStateChange");
  }

  Chapter_RefreshAdTimes(_event: string, push?: Pushes["Chapter_RefreshAdTimes"]) {
    if (!push) return;
    this.advertTimes = push.advertTimes;
    Dispatcher.dispatchEvent("chaper_adverStateChange");
  }
}

function fightOf(chapterId: number): Tables["t_fight"] | undefined {
  return DynamicConfigData.t_fight[DynamicConfigData.t_Chapter[chapterId]?.monsterFight];
}
