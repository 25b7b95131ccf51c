/*
 * Holds the player's state in the festival pass and derives its steps, prices, claimable rewards
 * and red dot. setReward replaces the whole state and dispatches ActOrderViewa_updateUi so that
 * the window can redraw. The requests therefore don't read new data from their replies. Steps come
 * from the module's data table, combined with rewards from the festival's content.
 */
import { Dispatcher } from "#core";
import { ActTaskModel, DynamicConfigData, itemEntry, ModelManager, MoneyUtil, type ResEntry } from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    ActOrderViewa_updateUi: [type: number | undefined];
    ActOrderViewa_timeReward: [type: number | undefined];
  }
}

/** Reward tracks: a free one and two paid ones. */
export enum ActOrderIdType {
  normal = 0,
  type1 = 1,
  type2 = 2,
  /**
   * The number of tracks, not a track itself; PASS_TRACKS leaves it out.
   */
  count = 3,
}

/**
 * The values also serve as button indexes and as the suffixes of reward0 to reward2, so they must
 * stay 0, 1 and 2.
 */
export const PASS_TRACKS = [ActOrderIdType.normal, ActOrderIdType.type1, ActOrderIdType.type2] as const;

interface Content {
  /** Of the item that the player gives away for experience. */
  itemCode?: number;
  expName?: string;
  bannerSrc?: string;
  rewardName1?: string;
  rewardName2?: string;
  rewardName3?: string;
  /** Extra rewards, which can be claimed from a total experience of `num`. */
  rewards?: { id: number; num: number; reward: ResEntry[] }[];
  /** Replace those in the data table. */
  levelRewards?: Record<number, { [Track in `reward${0 | 1 | 2}`]?: ResEntry[] }>;
}

/** A festival's pass: giving items away gains experience, which leads from step to step. */
export class ActOrderModel extends ActTaskModel {
  /**
   * Empty until setReward first runs; the progress getters then answer 0 or false.
   */
  private data: Records["FestivalPass"] = {};

  override setReward(data: Records["FestivalPass"]) {
    this.data = data;
    Dispatcher.dispatchEvent("ActOrderViewa_updateUi", this.activityType);
  }

  // Progress

  getLv() {
    return this.data.level ?? 0;
  }

  getExp() {
    return this.data.exp ?? 0;
  }

  getIdIsBuy(track: ActOrderIdType) {
    // The free track gets no exception here: it counts as held only if buyIds contains 0.
    return this.data.buyIds?.includes(track) ?? false;
  }

  /** Last step whose reward was claimed on this track. */
  getIdLv(track: ActOrderIdType) {
    return this.data.rewardLevel?.[track]?.level ?? 0;
  }

  getIsGot(id: number) {
    return this.data.rewardIds?.includes(id) ?? false;
  }

  // Steps, rewards and prices

  getContent() {
    return (this.getShowContent() ?? {}) as Content;
  }

  getLevelReward(level: number) {
    return this.getContent().levelRewards?.[level];
  }

  getSteps() {
    const rows = Object.values(this.getLvConfigDic());
    // Levels count from 1, so the row at index 0 is combined with levelRewards[1]. The content is
    // spread last and wins over the table; tracks it doesn't mention keep the table's reward.
    return rows.map((row, i) => ({ ...row, ...this.getLevelReward(i + 1) }));
  }

  getLvConfigDic() {
    return DynamicConfigData.t_FestivalWarOrderLevel[this.getModuleID()] ?? {};
  }

  /** @published */
  getLvItem(level: number) {
    return this.getSteps()[level - 1];
  }

  getMaxExp() {
    // The leading 0 makes the result 0 for a pass without steps, where Math.max alone would give
    // -Infinity.
    return Math.max(0, ...this.getSteps().map(({ exp }) => exp));
  }

  getExpIsMax() {
    // Also true for a pass without steps, since its maximum is 0.
    return this.getExp() >= this.getMaxExp();
  }

  getConfigItem(track: ActOrderIdType) {
    return DynamicConfigData.t_FestivalWarOrder[this.getModuleID()]?.[track];
  }

  getPrice(track: ActOrderIdType) {
    const { price = 0, newPrice } = this.getConfigItem(track) ?? {};
    return MoneyUtil.getPrice(price, newPrice);
  }

  /** A single item to give away. */
  getCost(): ResEntry[] {
    const { itemCode } = this.getContent();
    return itemCode ? [itemEntry(itemCode, 1)] : [];
  }

  getLimitReward() {
    return (this.getContent().rewards ?? []).map(({ id, num, reward }) => {
      return { id, time: num, reward, isGot: this.getIsGot(id) };
    });
  }

  // Requests. The changed data arrives by push before each reply.

  reqAddExp(useAmount: number) {
    const activityType = this.activityType ?? 0;
    RPCReq.send("Activity_FestivalWarOrder_AddExp", { activityType, useAmount });
  }

  /**
   * Names neither a step nor a track: the request carries only the activity type.
   */
  reqGetLevelReward() {
    RPCReq.send("Activity_FestivalWarOrder_GetLevelReward", { activityType: this.activityType ?? 0 });
  }

  GetTimesReward() {
    RPCReq.send("Activity_FestivalWarOrder_GetProgressReward", { activityType: this.activityType ?? 0 }, () =>
      Dispatcher.dispatchEvent("ActOrderViewa_timeReward", this.activityType),
    );
  }

  buy(track: ActOrderIdType) {
    const row = this.getConfigItem(track);
    // A track without a table row, or one already held, starts no purchase, so views can call this
    // on any tap.
    if (!row || this.getIdIsBuy(track)) return;
    const { price, newPrice, show_name1: name } = row;
    const activityType = this.activityType ?? 0;
    ModelManager.RechargeModel.buy({ activityType, id: track, name, showName1: name, price, newPrice });
  }

  // Red dots

  getRed() {
    // The dot has three possible reasons: an item can be given and the experience is below its
    // maximum, an extra reward is reached but not claimed, or a held track has steps left to
    // claim. For the last, a claimed step of 3 at level 5 lights the dot, and 5 at level 5
    // doesn't.
    const cost = this.getCost();
    const canGive = !this.getExpIsMax() && cost.length > 0 && ModelManager.PlayerModel.canPay(cost);
    return (
      canGive ||
      this.getLimitReward().some(({ isGot, time }) => !isGot && time <= this.getExp()) ||
      PASS_TRACKS.some((track) => this.getIdIsBuy(track) && this.getIdLv(track) < this.getLv())
    );
  }

  override updateRed() {
    if (this.activityType && this.hasActivity(this.activityType)) this.setRedDot(this.getRed());
  }

  pack_item_change(_event: string, changes: readonly { itemCode?: number }[] = []) {
    const { itemCode } = this.getContent();
    // Only a change of the item that is given away can alter the result here, so other changes
    // cost no new calculation.
    if (itemCode && changes.some((change) => change.itemCode === itemCode)) this.updateRed();
  }
}
