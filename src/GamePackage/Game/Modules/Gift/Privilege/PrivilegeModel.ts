import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  ActivityType,
  PrivilegeCardType as Card,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type PrivilegeAddType,
  pictures,
  RedManager,
  RedUpdateManager,
  serverTime,
} from "#game";
import { AdSwitch, SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { UIObject } from "#uikit";

declare global {
  interface Models {
    PrivilegeModel: PrivilegeModel;
  }
  interface RedDots {
    /** A privilege card's: for any reason, because it is new (`open`), for its daily reward. */
    [
      card: `V_ACTIVITY_${number}card_${number}` | `V_ACTIVITY_${number}_${number}_${"open" | "reward"}`
    ]: true;
  }
}

const MODULES = new Map([
  [Card.k_Monthly, ModuleId.Privilege_Month.id],
  [Card.k_Life, ModuleId.Privilege_Forever.id],
  [Card.k_Ad, ModuleId.Privilege_Ad.id],
  [Card.k_Zhuang_yuan, ModuleId.Privilege_Zhuang_yuan.id],
  [Card.k_mining, ModuleId.Privilege_mining.id],
  [Card.k_Lian_qi, ModuleId.PrivilegeLian_qi.id],
  [Card.k_Fight, ModuleId.PrivilegeFight.id],
  [Card.k_Research, ModuleId.ResearchCardView.id],
  [Card.k_Reward, ModuleId.PrivilegeReward.id],
  [Card.k_Fish, ModuleId.PrivilegeFish.id],
  [Card.k_Fire, ModuleId.PrivilegeFire.id],
  [Card.k_SceneBoss, ModuleId.PrivilegeSceneBoss.id],
]);

/** Reported to the platform's analytics. */
const PURCHASE_EVENTS = new Map([
  [Card.k_Monthly, "complete_monthly_card"],
  [Card.k_Ad, "complete_forever_card"],
]);

export const NO_END = -1;

const CARDS_RED = `V_ACTIVITY_${ActivityType.Privilege}` as const;
export const redOfCard = (card: Card) => `${CARDS_RED}card_${card}` as const;
/** Also the storage key that remembers that the player has seen the card. */
const redOfNews = (card: Card) => `${CARDS_RED}_${card}_open` as const;
const redOfReward = (card: Card) => `${CARDS_RED}_${card}_reward` as const;

/** A parameter `card` is a type of card (`PrivilegeCardType`); an `id` can also be one of the card's grades. */
export class PrivilegeModel extends BaseModel {
  /** Whether the operators have switched videos off. A reward card is then sold in place of the ad-free card. */
  static isRewardAd() {
    return SDKUtil.getAdSwitch() === AdSwitch.AdFree;
  }

  static getAdUrl() {
    return PrivilegeModel.isRewardAd() ? pictures.freeReward : pictures.video;
  }

  static setIconAd(buttonOrLoader?: UIObject | null) {
    if (buttonOrLoader) buttonOrLoader.icon = PrivilegeModel.getAdUrl();
  }

  /**
   * Where no videos are played, offers the card that replaces them. Most buttons for videos call this first, and only
   * continue if it returns false.
   */
  static tryOpenBuyView(card = Card.k_Reward) {
    const model = ModelManager.PrivilegeModel;
    if (!PrivilegeModel.isRewardAd() || !model.getIsCanBuy(card)) return false;
    model.openModule(card, true);
    return true;
  }

  // Also on the instance, for features that don't import this class.
  readonly isRewardAd = PrivilegeModel.isRewardAd;
  readonly setIconAd = PrivilegeModel.setIconAd;
  readonly tryOpenBuyView = PrivilegeModel.tryOpenBuyView;

  /** By the id of a grade: the ids of all grades of its card. */
  private chains?: Map<number, number[]>;
  /** Of the cards in `PURCHASE_EVENTS`, at the last check. Undefined before the first. */
  private unowned?: Card[];

  // Lists of cards

  getActType() {
    return ActivityType.Privilege;
  }

  getAdType() {
    return this.isRewardAd() ? Card.k_Reward : Card.k_Ad;
  }

  getTypeIsHide(card: number) {
    return card === (this.isRewardAd() ? Card.k_Ad : Card.k_Reward);
  }

  /** @published */
  getCardIndex(card: Card) {
    return card - (card >= Card.k_Research ? 7 : 1);
  }

  getCardIdList(sorted = false) {
    const cards = [...MODULES.keys()];
    const placeOf = (card: Card) => this.giftOf(card)?.sort ?? Number.MAX_SAFE_INTEGER;
    return sorted ? cards.sort((a, b) => placeOf(a) - placeOf(b)) : cards;
  }

  /** @published */
  getOpenIds(sorted = false) {
    return this.getCardIdList(sorted).map((card) => this.getCardModelId(card));
  }

  getCardModelId(card: Card) {
    return MODULES.get(card) ?? 0;
  }

  getModelIdType(moduleId: number) {
    return this.getCardIdList().find((card) => MODULES.get(card) === moduleId);
  }

  isCardOpen(card: Card) {
    return MODULES.has(card) && ModuleUtil.isOpen(this.getCardModelId(card));
  }

  // Tables

  getPrivateCardConfig(id: number): Tables["t_Privilege"] | undefined {
    return DynamicConfigData.t_Privilege[id];
  }

  giftOf(id: number) {
    return ModelManager.GiftModel.getGiftConfigByType(ActivityType.Privilege)?.[id];
  }

  getTypeIdList(id: number): readonly number[] {
    if (!this.chains) {
      const rows = Object.values(DynamicConfigData.t_Privilege).filter(({ type }) => type);
      const idsOf = (type: number) =>
        rows.filter((row) => row.type === type).map(({ privilege }) => privilege);
      this.chains = new Map(rows.map(({ privilege, type }) => [privilege, idsOf(type)]));
    }
    return this.chains.get(id) ?? [];
  }

  /** @published */
  getPrivateIsHaveUpConfig(id: number) {
    return this.getTypeIdList(id).length > 0;
  }

  /** Effects of a grade. Each line is a list with a single text, because the lines of `getDes2` have several. */
  getDes(id: number) {
    return Object.values(DynamicConfigData.t_PrivilegeText[id] ?? {}).map(({ desc }) => [desc]);
  }

  getSmallDes(id: number) {
    return Object.values(DynamicConfigData.t_PrivilegeText2[id] ?? {}).map(({ desc }) => desc);
  }

  /** What an upgrade to this grade changes. */
  getDes2(id: number) {
    const rows = Object.values(DynamicConfigData.t_PrivilegeText3[id] ?? {});
    return rows.map(({ desc1, desc2, desc3 }) => [desc1, desc2, desc3].filter(Boolean));
  }

  // Owned cards

  private get records(): Partial<Record<number, Records["PrivilegeCardRecord"]>> | undefined {
    return ModelManager.GiftModel.getGiftActivityData(ActivityType.Privilege)?.data;
  }

  getCurData(id: number) {
    const { records } = this;
    if (!records || records[id]) return records?.[id];
    for (const grade of this.getTypeIdList(id)) if (records[grade]) return records[grade];
  }

  getCurId(card: number) {
    return this.getCurData(card)?.id ?? card;
  }

  getNextId(id: number) {
    const [owned, grades] = [this.getCurData(id), this.getTypeIdList(id)];
    return (owned && grades[grades.indexOf(owned.id) + 1]) ?? 0;
  }

  getEndSec(id: number) {
    return this.getCurData(id)?.sec || NO_END;
  }

  /** False once it has expired. With `forPurchase`, a card that can still be upgraded doesn't count. */
  checkBuy(id: number, forPurchase = false) {
    if (!this.getCurData(id) || (forPurchase && this.getNextId(id))) return false;
    const end = this.getEndSec(id);
    return end === NO_END || serverTime() < end;
  }

  hasBuy(id: number, forPurchase = false) {
    return this.getTypeIsHide(id) || this.checkBuy(id, forPurchase);
  }

  /** Also counts expired cards that the server still lists. */
  getPrivilegeValue(type: PrivilegeAddType, stopAtFirst = false) {
    const { records } = this;
    let sum = 0;
    for (const key in records)
      for (const id of this.getPrivateCardConfig(records[Number(key)]?.id ?? 0)?.vipType ?? []) {
        const row = DynamicConfigData.t_PrivilegeType[id];
        if (row?.type === type) sum += row.effect;
        if (stopAtFirst && sum) return sum;
      }
    return sum;
  }

  hadPrivilege(type: PrivilegeAddType) {
    return this.getPrivilegeValue(type, true) > 0;
  }

  // Buying

  getIsCanBuy(id: number) {
    return !SDKUtil.isIosReview() && !this.hasBuy(id, true);
  }

  /** `lastDay`: since the server's opening. */
  btnCardTypeVisible(button: UIObject | null | undefined, card: Card, lastDay?: number | null) {
    const isInTime = !lastDay || ModelManager.ServerTimeModel.getOpenDay() + 1 <= lastDay;
    const isShown = this.isCardOpen(card) && this.getIsCanBuy(card) && isInTime;
    if (button) button.visible = isShown;
    return isShown;
  }

  openModule(card: Card, showTip = false) {
    const moduleId = this.getCardModelId(card);
    if (SDKUtil.isIosReview() || !moduleId || !ModuleUtil.moduleOpen(moduleId, showTip)) return false;
    ModuleUtil.openModule(moduleId);
    return true;
  }

  /**
   * The next one is offered only once today's reward is claimed, because both buttons have the same place. The first
   * one if none is owned.
   */
  getShownGrade(card: Card) {
    const [owned, next] = [this.getCurId(card), this.getNextId(card)];
    const isUpgrade = next !== 0 && this.hasBuy(owned) && this.hasGetReward(owned);
    const id = isUpgrade ? next : owned;
    return { id, isUpgrade, lines: isUpgrade ? this.getDes2(id) : this.getDes(id) };
  }

  // Daily rewards

  hasGetReward(id: number) {
    return this.getCurData(id)?.reward ?? false;
  }

  isHaveDayRewwad(id: number) {
    return !!this.getPrivateCardConfig(id)?.dailyReward.length;
  }

  isHaveRewwad(card: Card) {
    const id = this.getCurId(card);
    return this.isHaveDayRewwad(id) && this.hasBuy(id) && !this.hasGetReward(id);
  }

  reqGetDayReward(id: number) {
    RPCReq.sendOrder("Activity_Privilege_GetDayReward", { id }, announceChange);
  }

  reqGetDayRewardAll() {
    RPCReq.sendOrder("Activity_Privilege_GetBatchDayReward", {}, announceChange);
  }

  // Red dots

  /** The player has seen the card. */
  setOpenType(card?: Card) {
    if (!card) return;
    FileCacheManager.setIntForKey(redOfNews(card), 1);
    RedManager.updateNews(redOfNews(card), false);
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.redCheck();
  }

  serverTime_crossDay() {
    this.redCheck();
  }

  module_open(_event: string, id: number) {
    const card = this.getModelIdType(id);
    if (card && !this.getTypeIsHide(card)) updateNewDot(card);
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  _redCheck() {
    const shown = this.getCardIdList().filter((card) => !this.getTypeIsHide(card));
    if (!this.unowned) {
      for (const card of shown) RedManager.addMap(redOfCard(card), [redOfNews(card), redOfReward(card)]);
      RedManager.addMap(CARDS_RED, shown.map(redOfCard));
    }
    for (const [card, event] of PURCHASE_EVENTS)
      if (this.unowned?.includes(card) && this.hasBuy(card)) SDKUtil.eventTrack(event);
    this.unowned = [...PURCHASE_EVENTS.keys()].filter((card) => !this.hasBuy(card));
    for (const card of shown.filter((card) => this.isCardOpen(card))) {
      updateNewDot(card);
      if (this.records) RedManager.updateValue(redOfReward(card), this.isHaveRewwad(card));
    }
  }
}

function updateNewDot(card: Card) {
  RedManager.updateNews(redOfNews(card), !FileCacheManager.getIntForKey(redOfNews(card), 0));
}

function announceChange() {
  Dispatcher.dispatchEvent("gift_change", ActivityType.Privilege);
}
