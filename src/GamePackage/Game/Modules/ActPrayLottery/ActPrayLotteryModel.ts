/*
 * Runs the wishing tree event: it keeps the draw records, works out prize pools, odds and
 * guarantees, sends draws and wishes, and updates the red dots. Records from login and from pushes
 * go into the shared instance, and each tree's instance reads them back through `getData`. The
 * pools are computed from those counts and the event's content, so `updateRecruitData` has to run
 * before they are read. A draw's answer passes through `onDrawn`, which may wait for the
 * animation, to `showDrawn`, which opens the popups and then tells the windows to refresh.
 */
import { Dispatcher, Scheduler, StringUtil, ViewManager } from "#core";
import {
  ActDrawModel,
  type ActivityEntry,
  ActivityType,
  type DrawMilestone,
  DynamicConfigData,
  type EventFigure,
  type EventTab,
  ModelManager,
  openRelatedActivity,
  type PrizeOdds,
  RedManager,
  type ResEntry,
  redKeysOfTabs,
  sendOptimistically,
  TaskState,
} from "#game";
import { RPCReq } from "#net";
import type { UIObject } from "#uikit";
import { Ponds, type RewardSet } from "./prizePools";
import { SMALL_GUARANTEE_POND_TYPE, WISH_SLOT } from "./sharedWithServer";

declare global {
  interface Models {
    ActPrayLotteryModel: ActPrayLotteryModel;
  }
  // The `Data` event follows each stored record. The other one tells windows that a draw, a wish
  // or a claim has changed what they show.
  interface EventNames {
    ActPrayLotteryViwe_update: [gamePlayType: number | undefined];
    ActPrayLotteryData_update: [gamePlayType: number];
  }
  interface RedDots {
    [event: `V_ACTIVITY_${number}_TIMES`]: true;
  }
}

type RecruitRecord = Records["RecruitRecord"];

/** Draws at once. */
export enum RecruitMumType {
  /**
   * The values are used as numbers: they are sent as the count of draws and multiply the cost and
   * the extra reward.
   */
  one = 1,
  ten = 10,
}

/** Display options from the server. */
interface Content {
  /** By pool. */
  rareDatas?: Record<number, RewardSet>;
  /** Animations in the crown, by item code. */
  figures?: Record<number, EventFigure>;
  /**
   * Only the first entry of `cost`, and likewise of `reward`, is used.
   */
  cost?: ResEntry[];
  /** For each draw. */
  reward?: ResEntry[];
  taskReward?: { id: number; reward: ResEntry[] }[];
  tabList?: EventTab[];
  activeBg?: string;
  loginBg?: string;
}

/**
 * Shared by the sending and by the lookup of pending requests in `getWishCode`, which must name
 * the same call.
 */
const WISH = "Recruit_SetWishItem";

/** Seconds after which all paper slips have certainly reached the tree's crown. */
const FLIGHT = 0.7;

/**
 * The wishing tree: draws from several prize pools (ponds), one of which gives an item that the player has wished for.
 * One instance without activity type stores the draws of all trees; the others each handle one tree.
 */
export class ActPrayLotteryModel extends ActDrawModel {
  /** By `GamePlayType`. */
  private readonly recruit: Record<number, RecruitRecord> = {};
  /**
   * Holds no useful pools until `_initData` builds them for the tree's own type.
   */
  private ponds = new Ponds(0);
  private hasRedMap = false;
  /** Until it ends, the prizes aren't shown. */
  isDrawAnimationRunning = false;

  override _initData(entry: ActivityEntry) {
    super._initData(entry);
    this.ponds = new Ponds(this.gamePlayType ?? 0);
  }

  override getActList() {
    return [ActivityType.PrayLottery1, ActivityType.PrayLottery2];
  }

  override getActModuleIdList() {
    return [129, 130];
  }

  // Draws and the wish

  loginPlayerDataShare({ recruit = {} }: Records["PlayerBaseData"]) {
    // Goes through `setRecruitData`, so login data is checked and announced in the same way as a
    // later push.
    for (const record of Object.values(recruit)) this.setRecruitData(record);
  }

  Recruit_SendRecruitData(_event: string, { recruitData }: Pushes["Recruit_SendRecruitData"]) {
    // Instances that belong to one tree ignore the push; otherwise each would keep a copy that
    // nobody reads.
    if (!this.activityType) this.setRecruitData(recruitData);
  }

  setRecruitData(record: RecruitRecord) {
    // The type is the key of the store, so a record without one, or with 0, is dropped.
    if (!record.recruitType) return;
    this.recruit[record.recruitType] = record;
    Dispatcher.dispatchEvent("ActPrayLotteryData_update", record.recruitType);
  }

  getRecruitData(gamePlayType: number): RecruitRecord | undefined {
    return this.recruit[gamePlayType];
  }

  /**
   * Reads from the shared instance, because this one's own `recruit` stays empty if it belongs to
   * a tree. The result is undefined until a record has arrived, which the getters below turn into
   * 0.
   */
  getData() {
    return ModelManager.ActPrayLotteryModel.getRecruitData(this.gamePlayType ?? 0);
  }

  getTotalCount() {
    return this.getData()?.count ?? 0;
  }

  /** The wish that the server has stored. @published */
  geWishData(slot = WISH_SLOT) {
    return this.getData()?.wishDatas?.[slot];
  }

  /** Code of the item wished for; 0 if there is none. A new choice counts from the tap on. */
  getWishCode() {
    // Several choices may be under way at once, and the last one sent for this tree wins. If the
    // record says item A and a request for item B is pending, the result is B; once nothing is
    // pending, the record counts again.
    const wish = RPCReq.pendingBodies(WISH).findLast(({ recruitType }) => recruitType === this.gamePlayType);
    return (wish ?? this.getData())?.wishDatas?.[WISH_SLOT]?.itemCode ?? 0;
  }

  getPondIdInfo(id: number) {
    return this.getData()?.pondDatas?.[id];
  }

  getPondIdScore(id: number) {
    return this.getPondIdInfo(id)?.score ?? 0;
  }

  getPondIdGetNum(id: number) {
    return this.getPondIdInfo(id)?.count ?? 0;
  }

  private get content() {
    return (this.getShowContent() ?? {}) as Content;
  }

  // Prize pools

  updateRecruitData() {
    // The pools depend on how often each has been drawn from and on the server's sets, so call
    // this after either changes. The getters below don't do it themselves, apart from `getOdds`
    // and `getLoginInfo`.
    this.ponds.refresh((id) => this.getPondIdGetNum(id), this.getRepleasePondIdDic());
  }

  getRepleasePondIdDic() {
    return this.content.rareDatas ?? {};
  }

  /** @published */
  getPondConfigs() {
    return DynamicConfigData.t_Recruit[this.gamePlayType ?? 0] ?? {};
  }

  /** @published */
  getPondIds() {
    return Object.keys(this.getPondConfigs()).map(Number);
  }

  /** @published */
  getPondItemConfig(id: number) {
    return DynamicConfigData.t_RecruitPond[id];
  }

  /** Whether the player can choose the pool's prize. @published */
  isWish(id: number) {
    return this.ponds.isWish(id);
  }

  /** Also of other events. @published */
  getActTaskConfigs() {
    return DynamicConfigData.t_ActivityTask;
  }

  /** Draws until the pool's prize is guaranteed; undefined without a guarantee. */
  getLeft(id: number) {
    const guaranteedAfter = DynamicConfigData.t_Recruit[this.gamePlayType ?? 0]?.[id]?.ensureGroup[0];
    // With a guarantee after 50 draws and a score of 47, 3 are left. A score above 50 gives 0, not
    // a negative number.
    return guaranteedAfter && Math.max(0, guaranteedAfter - this.getPondIdScore(id));
  }

  setLeftDes(label: UIObject, id: number, format = "%s") {
    const left = this.getLeft(id);
    // Without a guarantee the label keeps the text it has.
    if (left !== undefined) label.text = StringUtil.format(format, left);
  }

  updateBigLeftCount(label: UIObject, id: number) {
    this.setLeftDes(label, id, DynamicConfigData.Desc.ActPrayLottery_tip1);
  }

  /** For the small prize. @published */
  updateLeftCount(label: UIObject) {
    const id = this.getLimitPond();
    if (id !== undefined) this.setLeftDes(label, id);
  }

  getWishReward(id: number): ResEntry | undefined {
    const items = this.ponds.setOf(id)?.pondItems ?? [];
    // Falls back to the first item when nothing has been wished for or the wished item isn't in
    // this pool, and to undefined when the pool has no items.
    return items.find(({ code }) => code === this.getWishCode()) ?? items[0];
  }

  private itemsOf(id: number) {
    // A pool with a free choice can give only the chosen item, so the rest of its items are left
    // out.
    const wished = this.ponds.isWish(id) ? this.getWishReward(id) : undefined;
    return wished ? [wished] : (this.ponds.setOf(id)?.pondItems ?? []);
  }

  /** Pools whose grand prizes the tree's crown shows in turn. */
  getBigPonds() {
    return this.ponds.shown.map(({ id }) => id);
  }

  getLimitPond() {
    return this.ponds.limit?.id;
  }

  /** @published */
  getPondIdIsBig(id: number) {
    return this.ponds.isBig(id);
  }

  /** @published */
  getPondIdIsLimit(id: number) {
    return this.ponds.typeOf(id) === SMALL_GUARANTEE_POND_TYPE;
  }

  getCurWishId() {
    return this.ponds.wish?.id;
  }

  /**
   * Skips the pools whose prizes the crown already shows, so that no pool appears in both places.
   */
  getShowRewardList() {
    const great = this.getBigPonds();
    return this.ponds.active.flatMap(({ id }) => (great.includes(id) ? [] : this.itemsOf(id)));
  }

  getFigure(code: number) {
    return this.content.figures?.[code];
  }

  getBg() {
    return this.content.activeBg ?? "ActFestival_bg4";
  }

  getWishPond() {
    const id = this.getCurWishId();
    const set = id === undefined ? undefined : this.ponds.setOf(id);
    // The choice stays locked until the pool's count rises above 0.
    return set && { id: set.pondId, items: set.pondItems, isLocked: this.getPondIdGetNum(set.pondId) === 0 };
  }

  /** Grand prizes that the player can't choose (types 2 and 3) share an entry. */
  getOdds(): PrizeOdds[] {
    this.updateRecruitData();
    // A `Map` keeps the order of insertion, so a shared entry stays where its first pool put it.
    const rows = new Map<number, { name: string; weight: number; rewards: readonly ResEntry[] }>();
    for (const { id } of this.ponds.active) {
      const type = this.ponds.typeOf(id);
      // If pools of types 2 and 3 weigh 1 and 2 out of 100, they end up in one entry with a chance
      // of "3.00". It keeps the name of the pool that came first, while the later pool's rewards
      // are put in front.
      const key = type === 3 ? 2 : type;
      const [weight, rewards, earlier] = [
        this.ponds.setOf(id)?.showWeight ?? 0,
        this.itemsOf(id),
        rows.get(key),
      ];
      rows.set(key, {
        name: earlier?.name ?? DynamicConfigData.t_RecruitPond[id].name,
        weight: weight + (earlier?.weight ?? 0),
        rewards: [...rewards, ...(earlier?.rewards ?? [])],
      });
    }
    return [...rows.values()].map(({ name, weight, rewards }) => {
      const percent = (weight / this.ponds.allWeight) * 100;
      // A weight of 5 out of 1000 gives "0.50". Zero becomes a plain "0", and so does the NaN that
      // 0 / 0 yields when there are no weights.
      return { name, rewards, chance: percent ? percent.toFixed(2) : "0" };
    });
  }

  // Drawing

  override getCostList(draws: number) {
    const [cost] = this.content.cost ?? [];
    // Makes a copy with the multiplied amount, so the price in the event's content stays that of
    // one draw. An event without a price gives an empty list.
    return cost ? [{ ...cost, amount: cost.amount * draws }] : [];
  }

  /** For one draw. @published */
  getCost(): ResEntry | undefined {
    return this.content.cost?.[0];
  }

  /** @published */
  getCostId() {
    return this.getCost()?.code;
  }

  /** @published */
  reqWish(draws: number) {
    // Any number other than ten leads to a single draw. There is nothing to undo here if it fails.
    this.sendDraw(draws === RecruitMumType.ten, () => {});
  }

  /** Given for each draw, besides the prizes. */
  getSendReward(draws: number = RecruitMumType.one) {
    const [reward] = this.content.reward ?? [];
    return reward && { ...reward, amount: reward.amount * draws };
  }

  /**
   * `failed` lets the caller take back what it did in advance; the answer's prizes go to
   * `onDrawn`, and a missing list counts as empty.
   */
  protected sendDraw(isTen: boolean, failed: () => void) {
    const recruitNum = isTen ? RecruitMumType.ten : RecruitMumType.one;
    RPCReq.sendOrUndo(
      "Recruit_Recruit",
      { recruitType: this.gamePlayType ?? 0, recruitNum },
      ({ reward = [] }) => this.onDrawn(reward),
      failed,
    );
  }

  private onDrawn(drawn: readonly Records["PondReward"][]) {
    // Only a player who draws by hand with the tree's window open sees the slips fly. In all other
    // cases the prizes are shown without delay.
    const isWatched = !this.auto && ViewManager.isShow("ActPrayLotteryView");
    if (!isWatched) return this.showDrawn(drawn);
    this.isDrawAnimationRunning = true;
    Scheduler.scheduleOnce(FLIGHT, () => {
      // Cleared before the prizes are shown, so whatever `showDrawn` triggers already finds the
      // animation finished.
      this.isDrawAnimationRunning = false;
      this.showDrawn(drawn);
    });
  }

  private showDrawn(drawn: readonly Records["PondReward"][]) {
    const rewards = drawn.flatMap(({ reward }) => reward);
    // A prize counts as great if its pool is among those that the crown shows, whatever the item
    // is.
    const great = drawn.flatMap(({ pondId, reward }) => (this.ponds.isShow(pondId) ? reward : []));
    if (great.length > 0) {
      // A grand prize ends the automatic run before the popup opens. The list of winners is
      // requested again as well, since it may have changed.
      this.auto = false;
      this.GetRecordList();
    }
    // The price passed along is always that of ten draws, even if only one was made.
    this.showDraw({ model: this, rewards, cost: this.getCostList(RecruitMumType.ten) });
    if (great.length > 0) ViewManager.open("ActPrayLotteryBigRewardView", { rewards: great });
    // Comes last because it recomputes the pools: the check for grand prizes above has to use them
    // as they were during the draw.
    this.updated();
  }

  private updated() {
    this.updateRecruitData();
    Dispatcher.dispatchEvent("ActPrayLotteryViwe_update", this.gamePlayType);
  }

  reqChoseBigReward(itemCode?: number) {
    if (!itemCode) return;
    // Has the same shape as in the stored record, so `getWishCode` can read a pending request and
    // a record in the same way.
    const wishDatas = { [WISH_SLOT]: { index: WISH_SLOT, itemCode } };
    sendOptimistically(WISH, { recruitType: this.gamePlayType ?? 0, wishDatas }, () => this.updated());
  }

  GetRecordList() {
    this.requestWinners("Activity_PrayLottery_GetRecordList");
  }

  // Rewards for the total of draws

  getLimitReward(): DrawMilestone[] {
    const { taskReward: replaced = [] } = this.content;
    const rows = Object.values(DynamicConfigData.t_PrayLotteryTask[this.getModuleID()] ?? {});
    // The server's reward for a row's id replaces the one in the table, which otherwise applies.
    // Without a table for this module the list is empty.
    return rows.map((row) => ({
      time: row.count,
      reward: replaced.find(({ id }) => id === row.id)?.reward ?? row.reward,
      isGot: this.records.stateOf(row) === TaskState.Claimed,
    }));
  }

  /** @published */
  getTaskConfig() {
    return DynamicConfigData.t_PrayLotteryTask[this.getModuleID()] ?? {};
  }

  /** The server's reward, which replaces the one in the data table. @published */
  getTaskReward(id: number) {
    return this.content.taskReward?.find((replaced) => replaced.id === id)?.reward;
  }

  GetTimesReward() {
    // Id 0 names no single reward but asks for all that are finished.
    this.reqGetTaskReward(0);
  }

  /** Claims all finished rewards: those for draws, or with another `activityType` those of the event's tasks. */
  reqGetTaskReward(id: number, activityType = this.activityType) {
    if (!activityType) return;
    RPCReq.sendConcurrently("Activity_PrayLottery_GetTaskReward", { activityType, id }, () =>
      Dispatcher.dispatchEvent("ActPrayLotteryViwe_update", this.gamePlayType),
    );
  }

  // Windows for tasks, packs and shop

  getTabList() {
    return this.content.tabList ?? [];
  }

  isSubAct(type?: number) {
    return this.getTabList().some(({ activityType }) => activityType === type);
  }

  openActivity(type: ActivityType) {
    openRelatedActivity(type, this.activityConfig);
  }

  getDesKey() {
    return "ActPrayLottery_desc" as const;
  }

  getShopDesKey() {
    return this.getDesKey();
  }

  override getLoginInfo() {
    return this.loginPopup(() => {
      // The popup can be due before any window has refreshed the pools, and `getBigPonds` would
      // then read outdated ones.
      this.updateRecruitData();
      const activity = ModelManager.ActivityModel.getActityByType(this.activityType ?? 0);
      const [pond] = this.getBigPonds();
      const prize = this.getWishReward(pond);
      return {
        ...(prize && this.getFigure(prize.code)),
        title: activity ? (activity.name ?? "") : "",
        bg: `Bg/${this.content.loginBg ?? "ActFestival_bg5"}.png`,
        actTypeIndex: 1,
      };
    });
  }

  // Red dots

  /** For draws and the rewards for their number. @published */
  getTimeRedName() {
    return `${this.getRedName()}_TIMES`;
  }

  private addRedMap() {
    // `updateRed` calls this each time, but the dots need to be linked only once. The shared
    // instance has no activity and so no dot.
    if (this.hasRedMap || !this.activityType) return;
    this.hasRedMap = true;
    // Makes the event's own dot depend on the one for draws and on those of its tabs.
    RedManager.addMap(`V_ACTIVITY_${this.activityType}`, [
      `V_ACTIVITY_${this.activityType}_TIMES`,
      ...redKeysOfTabs(this.getTabList()),
    ]);
  }

  getRed() {
    // With 30 draws made, unclaimed rewards for 10 and 30 are due, while the one for 50 isn't.
    const isDue = ({ isGot, time }: DrawMilestone) => !isGot && time <= this.getTotalCount();
    // The dot also shows when the player can merely afford a single draw.
    return this.isCostEnough(RecruitMumType.one) || this.getLimitReward().some(isDue);
  }

  private updateItemRed() {
    if (this.activityType && this.hasActivity(this.activityType))
      RedManager.updateValue(`V_ACTIVITY_${this.activityType}_TIMES`, this.getRed());
  }

  override updateRed() {
    // The links are set up before the values they pass on are updated.
    this.addRedMap();
    this.updateItemRed();
    // The tabs' activities have models of their own, which may not exist at the moment, hence the
    // optional calls.
    for (const { activityType } of this.getTabList())
      if (activityType) ModelManager.getActModelByActType(activityType)?.updateRed?.();
  }

  activity_update(_event: string, type?: number) {
    // Reacts to changes in the activities behind the tabs and ignores events without a type.
    if (this.activityType && type !== undefined && this.isSubAct(type)) this.updateItemRed();
  }

  pack_item_change(_event: string, changes: readonly { itemCode?: number }[] = []) {
    // The shared instance and events without a price get no `cost` here and do nothing. For the
    // others only a change of the item that pays for draws matters, which spares the update for
    // everything else in the bag.
    const [cost] = this.activityType ? this.getCostList(RecruitMumType.one) : [];
    if (cost && changes.some(({ itemCode }) => itemCode === cost.code)) this.updateItemRed();
  }
}
