import { Dispatcher, FileCacheManager, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  autoOpen,
  ConstConfiger,
  canAutoOpen,
  conditionProgress,
  DynamicConfigData,
  type LoginPopup,
  ModelManager,
  ModuleId,
  ModuleOpenConditionType,
  ModuleUtil,
  PrivilegeCardType,
  type ResEntry,
  RollTips,
  serverTime,
  TimeLib,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { OfferRow } from "../Recharge/RechargeModel";
import { activityDataNames, GiftOffers, isGiftActivity } from "./GiftOffers";
import {
  FIGHT_CARD_CHAPTERS,
  FIRST_RECHARGE_CHAPTERS,
  GIFT_CHAPTERS,
  GiftViewType,
  REFINING_CARD_CHAPTERS,
} from "./giftPopupChapters";

declare global {
  interface EventNames {
    gift_change: [type: ActivityType];
    /**
     * The data of this activity type have changed; without a type, events may have begun or ended, or the home screen's
     * buttons may have to change.
     */
    activity_update: [type?: ActivityType];
  }
  interface Models {
    GiftModel: GiftModel;
  }
}

interface Offer extends OfferRow {
  cost?: readonly ResEntry[];
  reward?: readonly ResEntry[];
}

export type Surprise = Records["SurpriseGift"];

/** Stores the end time. */
const seenKey = ({ id }: Surprise) => `surprise_${id}`;

/** The `giftType` of surprise gifts for tower floors. */
export const TOWER_GIFT = 3;
/** Seconds until the next popup opens. `AFTER_NEWS`: after new surprise gifts or the start of an event. */
const AFTER_NEWS = 0.5;
const AFTER_CLOSING = 0.1;

/** Pop up after the offline income, by days since the server opened. */
const CHAIN_OF_DAY: Partial<Record<number, GiftViewType>> = {
  1: GiftViewType.k_TongBan3,
  2: GiftViewType.k_TongBan4,
  3: GiftViewType.k_TongBan5,
  4: GiftViewType.k_TongBan6,
  5: GiftViewType.k_TongBan7,
  6: GiftViewType.k_TongBan8,
};

const SHOP_EVENTS: Partial<Record<ActivityType, keyof EventNames & `gift_${string}_change`>> = {
  [ActivityType.GuildShop]: "gift_guild_shop_change",
  [ActivityType.SpeedUpTickets]: "gift_speed_up_tickets_change",
  [ActivityType.MountMaterial]: "gift_mount_material_change",
  [ActivityType.FairyStone]: "gift_fairy_stone_change",
};

/** Also opens the login popups of events and other features. */
export class GiftModel extends GiftOffers {
  /** Running ones, sorted by end time. */
  surpriseGiftIds: Surprise[] = [];
  /** Still to pop up on the home screen, and (`_tower`) in the tower. */
  surpriseAutoOpenData: Surprise[] = [];
  surpriseAutoOpenData_tower: Surprise[] = [];
  /** Chapter whose gifts are offered when the player closes the first purchase window or the world map. */
  closeFirstRechargeCheckGiftPanel = 0;
  /** Their gifts are offered when the player is back on the home screen. */
  private readonly missedChapters: number[] = [];
  /** Filled by features without an activity's model. An activity's model has `getLoginInfo` instead. */
  readonly loginPopupSources: (() => LoginPopup[])[] = [];

  /** False after a login until `ChapterModel` has first checked whether to show the offline income. */
  mayOpenLoginPopups = false;
  /** For login popups with an `actKey`, and for `offerFirstRecharge`. Most tests switch it off. */
  autoOpensWindows = true;
  /** The offer waits until the player is back on the home screen. */
  private isFirstRechargeDue = false;
  private loginList: LoginPopup[] = [];
  private readonly surpriseGiftExistIds = new Set<number>();
  private expiryTimer?: number;
  private readonly popupTimers = new Set<ScheduleHandle>();

  override clear() {
    TimeLib.clearCountDown(this.expiryTimer);
    for (const timer of this.popupTimers) Scheduler.unschedule(timer);
    SDKUtil.ingoreAd = false;
  }

  Activity_UpdateData(_event: string, push: Pushes["Activity_UpdateData"]) {
    const { type } = push;
    if (!isGiftActivity(type)) return;
    Object.assign(this.giftActivityDatas, { [type]: push[activityDataNames[type]] });
    if (type === ActivityType.SurpriseGift) this.initSurpriseGiftData();
    if (type === ActivityType.IngoreAdGift || type === ActivityType.Privilege) this.updateAdSkipping();
    if (type === ActivityType.WeekGift || type === ActivityType.DailyGift) this.redCheck();
    const shopEvent = SHOP_EVENTS[type];
    if (shopEvent) Dispatcher.dispatchEvent(shopEvent);
    Dispatcher.dispatchEvent("gift_change", type);
    Dispatcher.dispatchEvent("gift_mainGiftBtnChange");
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.FirstRecharge.id) this.offerFirstRecharge();
    this.redCheck();
  }

  view_close(_event: string, name: unknown) {
    this.later(AFTER_CLOSING, () => {
      this.checkOpenSurpriseGiftView();
      const chapter = this.closeFirstRechargeCheckGiftPanel;
      if (chapter && (name === ModuleId.FirstRecharge.view || name === "WorldMapView"))
        this.checkGiftPanelView(chapter);
      if (name === ModuleId.FirstRecharge.view) this.isFirstRechargeDue = false;
      if (this.isFirstRechargeDue) this.offerFirstRecharge();
      // An open gift window makes `canAutoOpen` false, so the gifts are offered one at a time.
      while (this.missedChapters.length > 0 && canAutoOpen())
        this.checkGiftPanelView(this.missedChapters.shift());
    });
  }

  /** `hasBuy` is true for everybody while the operators have switched videos off (`isRewardAd`). */
  private updateAdSkipping() {
    const hasCard = ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Ad);
    SDKUtil.ingoreAd = hasCard || !!this.giftActivityDatas[ActivityType.IngoreAdGift]?.isBuy;
  }

  private later(seconds: number, callback: () => void) {
    const timer = Scheduler.scheduleOnce(seconds, () => {
      this.popupTimers.delete(timer);
      callback();
    });
    this.popupTimers.add(timer);
  }

  // Buying

  buy(offer: Offer, left: number) {
    const { PlayerModel, RechargeModel } = ModelManager;
    const { activityType, id, cost = [], reward } = offer;
    if (left <= 0) RollTips.show(DynamicConfigData.Desc.gift_buyOut);
    else if (offer.price > 0) RechargeModel.buy(offer, left, reward);
    else if (PlayerModel.isCostEnough(cost)) this.order({ activityType, id });
  }

  /** Gifts that are free or cost items or game money. */
  order(goods: Requests["Activity_BuyGift"]["request"]) {
    RPCReq.purchase("Activity_BuyGift", goods);
  }

  // Surprise gifts

  getSurpriseGiftData() {
    return SDKUtil.isIosReview() ? [] : this.surpriseGiftIds;
  }

  /** Seconds. */
  getSurpriseGiftLeftTime() {
    return Math.max(0, (this.surpriseGiftIds[0]?.endStamp ?? 0) - serverTime());
  }

  /** Unseen ones pop up, each at most once per login. */
  initSurpriseGiftData() {
    const all = Object.values(this.giftActivityDatas[ActivityType.SurpriseGift]?.giftMap ?? {});
    const running = all.filter(({ endStamp }) => endStamp > serverTime());
    for (const surprise of running) {
      if (this.surpriseGiftExistIds.has(surprise.id)) continue;
      this.surpriseGiftExistIds.add(surprise.id);
      if (FileCacheManager.getIntForKey(seenKey(surprise), 0) === surprise.endStamp) continue;
      this.surpriseAutoOpenData.push(surprise);
      if (DynamicConfigData.t_SurpriseGift[surprise.id]?.giftType === TOWER_GIFT)
        this.surpriseAutoOpenData_tower.push(surprise);
    }
    // Some may have ended or been bought.
    const isRunning = ({ id }: Surprise) => running.some((surprise) => surprise.id === id);
    this.surpriseAutoOpenData = this.surpriseAutoOpenData.filter(isRunning);
    this.surpriseAutoOpenData_tower = this.surpriseAutoOpenData_tower.filter(isRunning);
    this.surpriseGiftIds = running.sort((a, b) => a.endStamp - b.endStamp || a.id - b.id);
    this.later(AFTER_NEWS, () => this.checkOpenSurpriseGiftView());
    Dispatcher.dispatchEvent("gift_surprise_change");
    TimeLib.clearCountDown(this.expiryTimer);
    if (running.length > 0)
      this.expiryTimer = TimeLib.after(this.getSurpriseGiftLeftTime(), () => {
        this.initSurpriseGiftData();
        Dispatcher.dispatchEvent("activity_update", ActivityType.SurpriseGift);
      });
    Dispatcher.dispatchEvent("gift_mainGiftBtnChange");
  }

  markSurprisesShown(shown: Surprise[]) {
    for (const surprise of shown) FileCacheManager.setIntForKey(seenKey(surprise), surprise.endStamp);
    const isUnseen = ({ id }: Surprise) => !shown.some((surprise) => surprise.id === id);
    this.surpriseAutoOpenData = this.surpriseAutoOpenData.filter(isUnseen);
    this.surpriseAutoOpenData_tower = this.surpriseAutoOpenData_tower.filter(isUnseen);
  }

  /** Opens the next waiting popup, not only for surprise gifts. */
  checkOpenSurpriseGiftView() {
    if (SDKUtil.isVerifyApp() || !canAutoOpen()) return;
    if (this.surpriseAutoOpenData.length > 0) return showSurprises(this.surpriseAutoOpenData.splice(0));
    const next = this.loginList.shift();
    // Surprise gifts and news of followed bosses have no `actKey`.
    if (next && (this.autoOpensWindows || !next.actKey))
      autoOpen(next.view, next.args ?? {}, () => this.loginList.unshift(next));
  }

  checkOpenPataGiftView() {
    if (!SDKUtil.isVerifyApp() && this.surpriseAutoOpenData_tower.length > 0 && ViewManager.isPataView())
      showSurprises(this.surpriseAutoOpenData_tower.splice(0));
  }

  // Offers after chapters

  getGiftChapterList = () => GIFT_CHAPTERS;
  getFirstRechargeChapterList = () => FIRST_RECHARGE_CHAPTERS;
  getLianQiChapterList = () => REFINING_CARD_CHAPTERS;
  getFightChapterList = () => FIGHT_CARD_CHAPTERS;

  checkGiftPanelView(chapter = conditionProgress(ModuleOpenConditionType.Chapter)) {
    this.closeFirstRechargeCheckGiftPanel = 0;
    if (SDKUtil.isIosReview()) return;
    if (!canAutoOpen()) return void this.missedChapters.push(chapter);
    const giftType = GIFT_CHAPTERS.findIndex((chapters) => chapters.includes(chapter)) + 1;
    if (this.checkIsCanTip(giftType)) showChain(giftType);
    else if (!this.openCardType(chapter, PrivilegeCardType.k_Lian_qi))
      this.openCardType(chapter, PrivilegeCardType.k_Fight);
  }

  getCardIsShow(chapter: number, card: PrivilegeCardType) {
    return (card === PrivilegeCardType.k_Lian_qi ? REFINING_CARD_CHAPTERS : FIGHT_CARD_CHAPTERS).includes(
      chapter,
    );
  }

  openCardType(chapter: number, card: PrivilegeCardType) {
    const { PrivilegeModel } = ModelManager;
    if (PrivilegeModel.hasBuy(card) || !this.getCardIsShow(chapter, card)) return false;
    PrivilegeModel.openModule(card);
    return true;
  }

  offerFirstRecharge() {
    if (!this.autoOpensWindows) return;
    this.isFirstRechargeDue = !canAutoOpen();
    if (this.isFirstRechargeDue || !this.getFirstRechargeData() || SDKUtil.isIosReview()) return;
    if (!ViewManager.isShow(ModuleId.FirstRecharge.view)) ModuleUtil.openModule(ModuleId.FirstRecharge);
  }

  /**
   * One of the three daily rewards that follow the first purchase. Day 0 asks for their state, for servers that don't
   * send it at login.
   */
  reqFirstRechargeDay(day: number, onClaimed?: () => void) {
    RPCReq.sendConcurrently("Activity_NewFirstRecharge_GetDayReward", { day }, onClaimed);
  }

  // Offers after login

  /** Called when the player has claimed or closed the offline income. */
  checkRecharge() {
    const level = ConstConfiger.getValueByKey("PushFirstRechargeGiftLevel");
    if (
      ConstConfiger.getValueByKey("IsPushFirstRechargeGift") &&
      level &&
      ModelManager.PlayerModel.level >= level
    )
      this.showOfferOfDay();
    this.checkAct();
  }

  private showOfferOfDay() {
    const chain = CHAIN_OF_DAY[ModelManager.ServerTimeModel.getOpenDay()] ?? 0;
    const isFirstOffered = this.getFirstRechargeData() && !this.getIsBuyFirstRecharge();
    if (this.checkIsCanTip(chain) && !ViewManager.isShow("FirstRechargeNewGiftView2")) showChain(chain);
    else if (isFirstOffered && !ViewManager.isShow(ModuleId.FirstRecharge.view))
      ModuleUtil.openModule(ModuleId.FirstRecharge);
  }

  checkAct() {
    const { id, view } = ModuleId.SurpriseGift;
    const isDue = this.surpriseAutoOpenData.length > 0 && ModuleUtil.isOpen(id);
    this.loginList = isDue
      ? [{ view, args: { giftData: this.surpriseAutoOpenData.splice(0) }, actKey: "" }]
      : [];
    this.loginList.push(...this.getActList());
  }

  getActList() {
    const running = ModelManager.ActivityModel.actData.flatMap(({ type }) => loginPopupOf(type) ?? []);
    return [...running, ...this.loginPopupSources.flatMap((source) => source())];
  }

  /** No effect at login: `mayOpenLoginPopups` is still false. `checkAct` queues those popups later. */
  activity_open(_event: string, type: ActivityType) {
    const loginPopup = loginPopupOf(type);
    if (!loginPopup) return;
    this.loginList.push(loginPopup);
    this.later(AFTER_NEWS, () => this.checkOpenSurpriseGiftView());
  }

  close_ActivityView(_event: string, _view: unknown, type: ActivityType) {
    this.loginList = this.loginList.filter(({ actKey }) => actKey !== this.getActKey(type));
  }

  getActKey(type: ActivityType) {
    return `ActLoginView${type}`;
  }

  getActValue(type: ActivityType) {
    return `${ModelManager.ServerTimeModel.getOpenDay() + 1}_${ModelManager.ActivityModel.getActOpenDay(type)}`;
  }

  /** Remembers that the event's login popup, or a small game's level selection, was shown today. */
  setActKey(key: string, type: ActivityType) {
    FileCacheManager.setStringForKey(key, this.getActValue(type));
  }

  getActIsCanOpen(key: string | undefined, type: ActivityType) {
    if (!key || !this.mayOpenLoginPopups) return false;
    if (this.loginList.some(({ actKey }) => actKey === key)) return false;
    return FileCacheManager.getStringForKey(key, "") !== this.getActValue(type);
  }
}

function loginPopupOf(type: ActivityType) {
  const loginPopup = ModelManager.getActModelByActType(type)?.getLoginInfo?.();
  // `hasShownPreviewToday` comes last: it is slow, and few events have a login popup.
  return loginPopup && !ModelManager.ActivityModel.hasShownPreviewToday ? loginPopup : undefined;
}

function showSurprises(giftData: Surprise[]) {
  ModuleUtil.openModule(ModuleId.SurpriseGift, false, { giftData });
}

function showChain(giftType: number) {
  if (giftType <= GiftViewType.k_TongBan) ViewManager.open("GiftPanelView", { giftType });
  else ViewManager.open("FirstRechargeNewGiftView2", { giftType, activityType: ActivityType.ResidentGift });
}
