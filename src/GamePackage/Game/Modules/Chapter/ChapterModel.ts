import { BaseModel, Dispatcher, FileCacheManager, type ScheduleHandle, Scheduler } from "#core";
import {
  ActivityType,
  canAutoOpen,
  DynamicConfigData,
  earnByVideo,
  FightAttrType,
  HOUR,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  serverTime,
} from "#game";
import { FileDataType, SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    /** With the chapter that is open now. */
    chapter_up: [reached: number];
  }
  interface Models {
    ChapterModel: ChapterModel;
  }
}

export type OfflineIncome = Requests["Chapter_GetOfflineHangReward"]["reply"];

/** Seconds between two questions for the idle income, and between two reminders of it. */
const ASK_EVERY = 300;
const TELL_EVERY = 60;
/** Reaching one of these is reported to the host's statistics. */
const MILESTONES = [2, 11, 21, 31];

/** How far the player has come, and the income that gathers meanwhile. The server decides every amount. */
export class ChapterModel extends BaseModel {
  /** The chapter that is being fought; 0 before the login. */
  ChapterId = 0;
  ChapterMaxId = 0;
  /** The chapter's boss was lost. */
  bossFlag = false;
  /** The fight that the chapter battle has loaded. */
  fightId = 0;
  /** Idle seconds beyond those that `onlineCoin` has been earned in. */
  calSec = 0;
  onlineCoin = 0;
  /** Videos watched today, and the server's second of the last one. */
  advertTimes = 0;
  advertSec = 0;
  showMainUIButton = false;
  /** Offline income waits. */
  showOfflineHangReward = false;
  /** The offline reward has had its turn, so other windows of the login may come. */
  haveOpenOffLine = false;

  /** The offline income that was waiting when the server was last asked. */
  offlineIncome?: OfflineIncome;

  private hadOpenHangUp = false;
  /** The server's second that was counted last, and at which it was last asked. */
  private countedAt = 0;
  private askedAt = 0;
  private counter?: ScheduleHandle;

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
    Scheduler.unschedule(this.counter);
    super.clear();
  }

  /** Asks the server. `onStored` comes before the others are told, `onTold` after. */
  updateChapterData(onStored?: () => void, onTold?: () => void, checksModules = true) {
    RPCReq.sendQuery("Chapter_QueryChapterInfo", {}, ({ info }) => {
      this.store(info);
      onStored?.();
      this.setAdverTime(info.advertSec);
      Dispatcher.dispatchEvent("chapter_id_changed");
      onTold?.();
      if (checksModules) Dispatcher.dispatchEvent("module_check");
    });
    this.setHangTime();
  }

  private store({ id, maxId, advertTimes, bossFlag }: Records["ChapterInfo"]) {
    this.ChapterId = id;
    this.ChapterMaxId = maxId;
    this.advertTimes = advertTimes;
    this.bossFlag = bossFlag;
  }

  /** The server has taken note of a fight's end. */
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

  /** The way to another point is shown on the world map, to a player who is watching. */
  showsMap(from: number, to: number) {
    return this.leadsToNewPoint(from, to) && canAutoOpen();
  }

  leadsToNewPoint(from: number, to: number) {
    const { t_Chapter } = DynamicConfigData;
    return !!t_Chapter[to] && t_Chapter[to].chapterPoint !== t_Chapter[from].chapterPoint;
  }

  /** Seconds after a lost boss at which it is challenged again without asking. */
  get autoChallengeDelay() {
    return ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.AutoChallengeBoss, true);
  }

  checkAutoChallengeBoss() {
    return (
      this.autoChallengeDelay > 0 && FileCacheManager.getBoolForKey(FileDataType.Auto_Challenge_Boss, false)
    );
  }

  // Idle income

  /** Gold a minute, online. */
  getChapterCoinIncome(chapterId: number) {
    return fightOf(chapterId)?.coinIncome1 ?? 0;
  }

  getChapterOfflineCoinIncome(chapterId: number) {
    return fightOf(chapterId)?.coinIncome ?? 0;
  }

  /** Stamina an hour. */
  geteQuipAutoCoinIncome(chapterId: number) {
    const seconds = fightOf(chapterId)?.equipAutoRefineTime;
    return seconds ? HOUR / seconds : 0;
  }

  /** Seconds for which income gathers. */
  get idleLimit() {
    const more = Number(ModelManager.PlayerRoleModel.getAttrValue(FightAttrType.hangLimitAdd));
    return 60 * (DynamicConfigData.t_ChapterConst[0].maxRewardTime + more);
  }

  /** Idle seconds in all. */
  getTotalOnlineTime() {
    const rate = this.getChapterCoinIncome(this.ChapterId);
    return this.calSec + (rate > 0 ? (60 * this.onlineCoin) / rate : 0);
  }

  updateOnline(seconds: number, coin: string | number) {
    this.calSec = seconds;
    this.onlineCoin = Number(coin);
  }

  /** What has gathered by now. */
  reqIncome(then: (income: Requests["Chapter_GetHangReward"]["reply"]) => void) {
    RPCReq.sendQuery("Chapter_GetHangReward", {}, then);
  }

  reqGetHangReward() {
    this.reqIncome(({ calSec, coin }) => {
      this.updateOnline(calSec, coin);
      Dispatcher.dispatchEvent("chaper_hangUpStateChange");
    });
  }

  /** Claims what has gathered. The home screen's chest is empty from then on, also for who didn't wait for the answer. */
  reqReceiveHangReward(onPaid: (income: Requests["Chapter_ReceiveHangReward"]["reply"]) => void) {
    RPCReq.sendOrder("Chapter_ReceiveHangReward", {}, (income) => {
      this.updateOnline(0, 0);
      this.setHangTime();
      onPaid(income);
    });
  }

  /** Starts counting the idle time, unless it is being counted. */
  setHangTime() {
    if (!this.counter) {
      this.countedAt = this.askedAt = serverTime();
      this.reqGetHangReward();
    }
    this.counter ??= Scheduler.scheduleLasting(() => this.count(), 1);
    this.showMainUIButton = true;
    Dispatcher.dispatchEvent("chaper_hangUpStateChange");
  }

  /** By the server's clock: to it who asks too seldom is away, and the game's own clock loses a part of long frames. */
  private count() {
    const now = serverTime();
    const told = Math.floor((this.countedAt - this.askedAt) / TELL_EVERY);
    this.calSec += Math.max(0, now - this.countedAt);
    this.countedAt = now;
    if (now - this.askedAt >= ASK_EVERY) {
      this.askedAt = now;
      this.reqGetHangReward();
    } else if (Math.floor((now - this.askedAt) / TELL_EVERY) > told)
      Dispatcher.dispatchEvent("chaper_hangUpStateChange");
  }

  // Offline income

  /** Who looks at the game again after a while is greeted as after a login, if more has gathered. */
  APP_ENTER_FOREGROUND() {
    if (!this.ChapterId) return;
    this.setOfflineHangTime();
    this.reqGetHangReward();
  }

  /** What has gathered while the player was away. A device that slept may have lost its line. */
  reqOfflineIncome(then: (income: OfflineIncome, before?: OfflineIncome) => void) {
    RPCReq.sendQuery("Chapter_GetOfflineHangReward", {}, (income) => {
      const before = this.offlineIncome;
      this.offlineIncome = income;
      then(income, before);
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

  /** The offline reward is about to open. */
  get isGreeting() {
    const isDue = this.showOfflineHangReward && !this.hadOpenHangUp && !SDKUtil.isVerifyApp();
    return isDue && ModuleUtil.moduleOpen(ModuleId.OfflineHang.id, false);
  }

  /** Opens the offline reward, once in a login, as soon as it can be shown. */
  checkShowHangupView() {
    if (SDKUtil.isVerifyApp()) return;
    const { id } = ModuleId.OfflineHang;
    if (this.isGreeting && ModelManager.LoginModel.mainUIInited) {
      this.hadOpenHangUp = true;
      ModuleUtil.openModule(id);
    }
    this.haveOpenOffLine = true;
  }

  MainUIView_delay() {
    Scheduler.scheduleOnce(0.1, () => this.checkShowHangupView());
  }

  MainTask_update() {
    this.checkShowHangupView();
  }

  // Videos

  /** How many are left today, and the seconds until the next one. */
  get video() {
    const { maxVideo, videoCd } = DynamicConfigData.t_ChapterConst[0];
    const since = serverTime() - this.advertSec;
    return { left: maxVideo - this.advertTimes, wait: Math.max(0, 60 * videoCd - Math.max(0, since)) };
  }

  /** What a video would pay now. */
  reqVideoIncome(then: (income: Requests["Chapter_GetAdvertReward"]["reply"]) => void) {
    RPCReq.sendQuery("Chapter_GetAdvertReward", {}, then);
  }

  /** Hours of income for a video, which `play` shows. */
  earnVideoIncome(
    play: (earned: () => void) => void,
    onPaid: (income: Requests["Chapter_ReceiveAdvertReward"]["reply"]) => void,
  ) {
    earnByVideo(play, "Chapter_ReceiveAdvertReward", {}, (income) => {
      onPaid(income);
      this.advertTimes++;
      this.setAdverTime(serverTime());
    });
  }

  /** The time of the last video only ever grows. */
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
