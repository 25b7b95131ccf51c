/*
 * Holds what the player has bought and chosen in the pedlar event, and works out which packs are
 * on sale, how many are left and what they contain. `Activity_UpdateData` replaces this state
 * whenever the server sends it, then checks the red dot and tells the windows to redraw. A new
 * choice isn't written into the state: until the server replies, it is read from the pending
 * requests.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  ModelManager,
  RedManager,
  type ResEntry,
  RollTips,
  sendOptimistically,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    DayBuyModel: DayBuyModel;
  }
  interface EventNames {
    DayBuyView_update: [];
  }
  interface RedDots {
    /** Lit while a free pack of the pedlar is available. */
    V_ACTIVITY_117free: true;
  }
}

const TYPE = ActivityType.SelectBuy;
const CHOICE = "Activity_SelectBuy_Select";

export type DayBuyPack = Tables["t_SelectBuy"][number];

/** Packs of the pedlar event, whose empty slots the player fills with items. */
export class DayBuyModel extends BaseModel {
  private giftInfos: Partial<Record<number, Records["SelectBuyGift"]>> = {};
  /**
   * 0 means not looked up yet. `getModuleID` fills it on demand, and each update of the event
   * clears it, since other packs may then be on sale.
   */
  private variant = 0;
  private hasDots = false;

  getActType() {
    return TYPE;
  }

  /** Key of the packs on sale in `t_SelectBuy`. */
  getModuleID() {
    this.variant ||= ModelManager.ActivityModel.getModuleIdByActivityType(TYPE);
    return this.variant;
  }

  Activity_UpdateData(_event: string, { type, selectBuy }: Pushes["Activity_UpdateData"]) {
    if (type !== TYPE) return;
    this.variant = 0;
    this.giftInfos = selectBuy?.giftInfos ?? {};
    // Puts the dot for free packs beneath the one of the whole event. This is done only once,
    // however many updates come.
    if (!this.hasDots) RedManager.addMap(this.getRedName(), [this.getFreeTime()]);
    this.hasDots = true;
    this.redCheck();
    Dispatcher.dispatchEvent("activity_update");
    Dispatcher.dispatchEvent("DayBuyView_update");
  }

  getGiftBuyInfo(id: number) {
    return this.giftInfos[id];
  }

  getGiftBuyTimes(id: number) {
    return this.giftInfos[id]?.times ?? 0;
  }

  getTaskDic(): { [id: number]: DayBuyPack } {
    return DynamicConfigData.t_SelectBuy[this.getModuleID()] ?? {};
  }

  getTaskItm(id: number): DayBuyPack | undefined {
    return this.getTaskDic()[id];
  }

  leftOf({ giftId, limit }: DayBuyPack) {
    // With a limit of 5 and 3 bought, 2 are left; it never falls below 0.
    return Math.max(0, limit - this.getGiftBuyTimes(giftId));
  }

  // Chosen items

  checkChoseIndexList(count: number, picks: readonly number[], tip = DynamicConfigData.Desc.dayBuy_txt1) {
    // `every` skips the holes of a sparse array, so `Array.from` first turns them into undefined.
    // If only the second of two slots was filled, the length is already 2, and without this step
    // the choice would pass as complete. A pick of 0 also counts as empty.
    const isComplete = picks.length === count && Array.from(picks).every(Boolean);
    if (!isComplete) RollTips.show(tip);
    return isComplete;
  }

  reqChoseIndexList(id: number, picks: readonly number[]) {
    const slotCount = this.getTaskItm(id)?.libIds.length ?? 0;
    if (!this.checkChoseIndexList(slotCount, picks)) return;
    const choice = { activityType: TYPE, id, selectIndex: [...picks] };
    sendOptimistically(CHOICE, choice, () => Dispatcher.dispatchEvent("DayBuyView_update"));
  }

  /**
   * The item chosen for each slot: its number, from 1, in the slot's list. A choice counts before the server replies.
   */
  picksOf(id: number): readonly number[] {
    // The last pending choice wins over earlier ones, and any pending choice over the one the
    // server has saved.
    const choice = RPCReq.pendingBodies(CHOICE).findLast((order) => order.id === id);
    return (choice ?? this.getGiftBuyInfo(id))?.selectIndex ?? [];
  }

  isChosen({ giftId, libIds }: DayBuyPack) {
    // A pack without slots counts as chosen, as 0 picks are enough for it.
    return this.picksOf(giftId).length >= libIds.length;
  }

  chosenEntryAt({ giftId, libIds }: DayBuyPack, slotIndex: number): ResEntry | undefined {
    // Picks count from 1: pick 3 is `reward[2]`, while a missing pick becomes 0 and finds nothing
    // at index -1.
    const pick = this.picksOf(giftId)[slotIndex] ?? 0;
    return DynamicConfigData.t_SelectBuyItem[libIds[slotIndex]]?.reward[pick - 1];
  }

  rewardOf(pack: DayBuyPack): ResEntry[] {
    // The fixed items come first, and slots without a choice are left out.
    return [...pack.reward, ...pack.libIds.flatMap((_, index) => this.chosenEntryAt(pack, index) ?? [])];
  }

  /** For a pack that is free, or costs items or currencies instead of money. */
  reqGetRewards(id: number, amount: number) {
    RPCReq.purchase("Activity_SelectBuy_GetRewards", { activityType: TYPE, id, amount });
  }

  // Red dots

  getRedName() {
    // `as const` keeps the exact name as the type, so that it can be matched with the declared red
    // dots.
    return `V_ACTIVITY_${TYPE}` as const;
  }

  getFreeTime() {
    return `${this.getRedName()}free` as const;
  }

  redCheck() {
    const packs: DayBuyPack[] = Object.values(this.getTaskDic());
    // A price of 0 isn't enough, as the pack may still cost items.
    const isFree = (pack: DayBuyPack) => pack.price === 0 && pack.cost.length === 0 && this.leftOf(pack) > 0;
    RedManager.updateValue(this.getFreeTime(), packs.some(isFree));
  }
}
