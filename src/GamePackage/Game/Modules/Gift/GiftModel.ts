import { Dispatcher, FileCacheManager, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  autoOpen,
  ConstConfiger,
  canAutoOpen,
  DynamicConfigData,
  type LoginPopup,
  ModelManager,
  ModuleId,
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
} from "./giftChapters";

declare global {
  interface EventNames {
    /** Gifts of the type were bought, or can be. */
    gift_change: [type: ActivityType];
    /** What an activity offers has changed, or that of all. */
    activity_update: [type?: ActivityType];
  }
  interface Models {
    GiftModel: GiftModel;
  }
}

/** What an offer's row says; without a price and a cost it is free. */
interface Offer extends OfferRow {
  cost?: readonly ResEntry[];
  reward?: readonly ResEntry[];
}

export type Surprise = Records["SurpriseGift"];

/** Under it the device keeps until when the surprise that the player has seen last runs. */
const seenKey = ({ id }: Surprise) => `surprise_${id}`;

/** The `giftType` of the tower's surprises. */
export const TOWER_GIFT = 3;
/** Seconds from new surprises, and from a screen's closing, to the next pop-up. */
const AFTER_NEWS = 0.5;
const AFTER_CLOSING = 0.1;

/** The chain that is offered at the login, by the server's day; the first purchase comes after it. */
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

/** The gifts: what the server says of them, and those that open by themselves. */
export class GiftModel extends GiftOffers {
  /** The surprises that run, the first to end first. */
  surpriseGiftIds: Surprise[] = [];
  /** Those that wait to pop up at home, and in the tower. */
  surpriseAutoOpenData: Surprise[] = [];
  surpriseAutoOpenData_tower: Surprise[] = [];
  /** The chapter whose offer waits for the window of the first purchase, or the world map, to close. */
  closeFirstRechargeCheckGiftPanel = 0;
  /** The chapters whose offers wait until the player is back at home. */
  private readonly missedChapters: number[] = [];
  /** What else greets the player at the login adds itself here; events do so by `getLoginInfo`. */
  readonly loginPopupSources: (() => LoginPopup[])[] = [];

  /** Whether events and the first offer open windows by themselves. */
  autoOpensWindows = true;
  /** The first offer waits until the player is back at home. */
  private isFirstRechargeDue = false;
  private loginList: LoginPopup[] = [];
  private readonly surpriseGiftExistIds = new Set<number>();
  private expiry?: number;
  private readonly waits = new Set<ScheduleHandle>();

  override clear() {
    TimeLib.clearCountDown(this.expiry);
    for (const timer of this.waits) Scheduler.unschedule(timer);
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
      // The chapter that opens the offer also calls for it, and once seen it isn't due any more.
      if (name === ModuleId.FirstRecharge.view) this.isFirstRechargeDue = false;
      if (this.isFirstRechargeDue) this.offerFirstRecharge();
      // One offer after the other.
      while (this.missedChapters.length > 0 && canAutoOpen())
        this.checkGiftPanelView(this.missedChapters.shift());
    });
  }

  /** In the mode of the reward card the ad card counts as owned. */
  private updateAdSkipping() {
    const hasCard = ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Ad);
    SDKUtil.ingoreAd = hasCard || !!this.giftActivityDatas[ActivityType.IngoreAdGift]?.isBuy;
  }

  private later(seconds: number, callback: () => void) {
    const timer = Scheduler.scheduleOnce(seconds, () => {
      this.waits.delete(timer);
      callback();
    });
    this.waits.add(timer);
  }

  // Buying

  /** The one way to any offer: free, for what the player has, or for money. `left` is how many may still be bought. */
  buy(offer: Offer, left: number) {
    const { PlayerModel, RechargeModel } = ModelManager;
    const { activityType, id, cost = [], reward } = offer;
    if (left <= 0) RollTips.show(DynamicConfigData.Desc.gift_buyOut);
    else if (offer.price > 0) RechargeModel.buy(offer, left, reward);
    else if (PlayerModel.isCostEnough(cost)) this.order({ activityType, id });
  }

  /** So many at once, for what the player has. */
  order(goods: Requests["Activity_BuyGift"]["request"]) {
    RPCReq.purchase("Activity_BuyGift", goods);
  }

  // Surprises

  getSurpriseGiftData() {
    return SDKUtil.isIosReview() ? [] : this.surpriseGiftIds;
  }

  /** Seconds until the first of them ends. */
  getSurpriseGiftLeftTime() {
    return Math.max(0, (this.surpriseGiftIds[0]?.endStamp ?? 0) - serverTime());
  }

  /** Each pops up until it has been seen, but a row only once while the game runs. */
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
    // What has ended or is bought by now needn't pop up any more.
    const isRunning = ({ id }: Surprise) => running.some((surprise) => surprise.id === id);
    this.surpriseAutoOpenData = this.surpriseAutoOpenData.filter(isRunning);
    this.surpriseAutoOpenData_tower = this.surpriseAutoOpenData_tower.filter(isRunning);
    this.surpriseGiftIds = running.sort((a, b) => a.endStamp - b.endStamp || a.id - b.id);
    this.later(AFTER_NEWS, () => this.checkOpenSurpriseGiftView());
    Dispatcher.dispatchEvent("gift_surprise_change");
    TimeLib.clearCountDown(this.expiry);
    if (running.length > 0)
      this.expiry = TimeLib.after(this.getSurpriseGiftLeftTime(), () => {
        this.initSurpriseGiftData();
        Dispatcher.dispatchEvent("activity_update", ActivityType.SurpriseGift);
      });
    Dispatcher.dispatchEvent("gift_mainGiftBtnChange");
  }

  /** These are on the screen, and needn't pop up. */
  markSurprisesShown(shown: Surprise[]) {
    for (const surprise of shown) FileCacheManager.setIntForKey(seenKey(surprise), surprise.endStamp);
    const isUnseen = ({ id }: Surprise) => !shown.some((surprise) => surprise.id === id);
    this.surpriseAutoOpenData = this.surpriseAutoOpenData.filter(isUnseen);
    this.surpriseAutoOpenData_tower = this.surpriseAutoOpenData_tower.filter(isUnseen);
  }

  /** The next pop-up that waits, if the player is at home. */
  checkOpenSurpriseGiftView() {
    if (SDKUtil.isVerifyApp() || !canAutoOpen()) return;
    if (this.surpriseAutoOpenData.length > 0) return showSurprises(this.surpriseAutoOpenData.splice(0));
    const next = this.loginList.shift();
    // A surprise has no key: the player has won it.
    if (next && (this.autoOpensWindows || !next.actKey))
      autoOpen(next.view, next.args ?? {}, () => this.loginList.unshift(next));
  }

  checkOpenPataGiftView() {
    if (!SDKUtil.isVerifyApp() && this.surpriseAutoOpenData_tower.length > 0 && ViewManager.isPataView())
      showSurprises(this.surpriseAutoOpenData_tower.splice(0));
  }

  // Offers at chapters

  getGiftChapterList = () => GIFT_CHAPTERS;
  getFirstRechargeChapterList = () => FIRST_RECHARGE_CHAPTERS;
  getLianQiChapterList = () => REFINING_CARD_CHAPTERS;
  getFightChapterList = () => FIGHT_CARD_CHAPTERS;

  checkGiftPanelView(chapter = ModelManager.ChapterModel.ChapterMaxId) {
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

  /** At its chapters, but never over a window that the player has opened. */
  offerFirstRecharge() {
    if (!this.autoOpensWindows) return;
    this.isFirstRechargeDue = !canAutoOpen();
    if (this.isFirstRechargeDue || !this.getFirstRechargeData() || SDKUtil.isIosReview()) return;
    if (!ViewManager.isShow(ModuleId.FirstRecharge.view)) ModuleUtil.openModule(ModuleId.FirstRecharge);
  }

  /** Claims what the first offer pays on the days after it was bought. */
  reqFirstRechargeDay(day: number, onClaimed: () => void) {
    RPCReq.sendConcurrently("Activity_NewFirstRecharge_GetDayReward", { day }, onClaimed);
  }

  // After the login

  /** The income in absence has been taken, or left. */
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
    const isDue = this.surpriseAutoOpenData.length > 0 && ModuleUtil.moduleOpen(id, false);
    this.loginList = isDue
      ? [{ view, args: { giftData: this.surpriseAutoOpenData.splice(0) }, actKey: "" }]
      : [];
    this.loginList.push(...this.getActList());
  }

  /** The greetings of what runs, once a day each. */
  getActList() {
    const running = ModelManager.ActivityModel.actData.flatMap(({ type }) => greetingOf(type) ?? []);
    return [...running, ...this.loginPopupSources.flatMap((source) => source())];
  }

  /** An event that begins while the player is there greets them too, once they are at home. */
  activity_open(_event: string, type: ActivityType) {
    const greeting = greetingOf(type);
    if (!greeting) return;
    this.loginList.push(greeting);
    this.later(AFTER_NEWS, () => this.checkOpenSurpriseGiftView());
  }

  /** Nobody is greeted by what is over. */
  close_ActivityView(_event: string, _view: unknown, type: ActivityType) {
    this.loginList = this.loginList.filter(({ actKey }) => actKey !== this.getActKey(type));
  }

  getActKey(type: ActivityType) {
    return `ActLoginView${type}`;
  }

  getActValue(type: ActivityType) {
    return `${ModelManager.ServerTimeModel.getOpenDay() + 1}_${ModelManager.ActivityModel.getActOpenDay(type)}`;
  }

  /** An event's greeting was shown today. */
  setActKey(key: string, type: ActivityType) {
    FileCacheManager.setStringForKey(key, this.getActValue(type));
  }

  getActIsCanOpen(key: string | undefined, type: ActivityType) {
    if (!key || !ModelManager.ChapterModel.haveOpenOffLine) return false;
    if (this.loginList.some(({ actKey }) => actKey === key)) return false;
    return FileCacheManager.getStringForKey(key, "") !== this.getActValue(type);
  }
}

/** None beside an event that has announced itself today. */
function greetingOf(type: ActivityType) {
  const greeting = ModelManager.getActModelByActType(type)?.getLoginInfo?.();
  // Few events greet, and to look through all previews takes its time.
  return greeting && !ModelManager.ActivityModel.hasShownPreviewToday ? greeting : undefined;
}

function showSurprises(giftData: Surprise[]) {
  ModuleUtil.openModule(ModuleId.SurpriseGift, false, { giftData });
}

function showChain(giftType: number) {
  if (giftType <= GiftViewType.k_TongBan) ViewManager.open("GiftPanelView", { giftType });
  else ViewManager.open("FirstRechargeNewGiftView2", { giftType, activityType: ActivityType.ResidentGift });
}
