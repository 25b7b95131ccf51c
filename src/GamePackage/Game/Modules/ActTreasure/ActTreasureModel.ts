import { Dispatcher, ViewManager } from "#core";
import {
  ActDrawModel,
  type ActivityEntry,
  ActivityType,
  CodeType,
  type DrawMilestone,
  DynamicConfigData,
  type EventPack,
  entryKey,
  hasFreePack,
  ModuleId,
  type PrizeOdds,
  packsOnSale,
  RedManager,
  type ResEntry,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ActTreasureModel: ActTreasureModel;
  }
  interface EventNames {
    Show_Draw_Reward: [reply: DrawReply];
    ActTreasureViwe_update: [];
    ActTreasureGiftView_update: [];
    ActTreasureTaskView_update: [];
  }
  interface RedDots {
    [task: `V_ACTIVITY_${number}_TASK`]: true;
    [pack: `V_ACTIVITY_${number}_GIFT`]: true;
  }
}

export type DrawReply = Requests["Activity_Dunhuang_ChooseReward"]["reply"];

type Hunt = Records["Dunhuang"];
type Place = Tables["t_Dunhuang"][number][number];

const { Dunhuang, Dunhuang2, Dunhuang3, Dunhuang4, Dunhuang5 } = ActivityType;
const { Dunhuang6, Dunhuang7, Dunhuang8, Dunhuang9, Dunhuang10 } = ActivityType;
export const dunHuangActId = [
  ...[Dunhuang, Dunhuang2, Dunhuang3, Dunhuang4, Dunhuang5],
  ...[Dunhuang6, Dunhuang7, Dunhuang8, Dunhuang9, Dunhuang10],
];
export const moduleOfHunt = (type: ActivityType) => (type === Dunhuang ? ModuleId.ActTreasure.id : type + 57);

const GRAND_PRIZE_TYPE = 1;
const TEN = 10;

/** A treasure hunt: draws from a board of prizes with one grand prize. */
export class ActTreasureModel extends ActDrawModel {
  /** Draws since the last grand prize. */
  times = 0;
  totalTimes = 0;
  round = 1;
  private claimed: NonNullable<Hunt["getReward"]> = {};
  private buyGift: NonNullable<Hunt["buyGift"]> = {};
  sortCount: NonNullable<Hunt["sortCount"]> = {};
  /** By the prize that lies there. */
  private rewardMap = new Map<string, Place>();

  override _initData(entry: ActivityEntry) {
    super._initData(entry);
    RedManager.addMap(`V_ACTIVITY_${entry.actType}`, [
      `V_ACTIVITY_${entry.actType}_TIMES`,
      `V_ACTIVITY_${entry.actType}_TASK`,
      `V_ACTIVITY_${entry.actType}_GIFT`,
    ]);
  }

  override getActList() {
    return dunHuangActId;
  }

  override getActModuleIdList() {
    return dunHuangActId.map(moduleOfHunt);
  }

  /** The game never lights this red dot. @published */
  getAllRedName() {
    return `${this.getRedName()}_all`;
  }

  // Data from the server

  override setReward(hunt: Hunt) {
    const { times = 0, totalTimes = 0, round = 1, getReward = {}, buyGift = {}, sortCount = {} } = hunt;
    Object.assign(this, { times, totalTimes, round, claimed: getReward, buyGift, sortCount });
    this.records.reset({ ...hunt.records });
    const places = Object.values(DynamicConfigData.t_Dunhuang[this.getModuleID()] ?? {}).flat();
    this.rewardMap = new Map(places.map((place) => [entryKey(place.reward[0]), place]));
  }

  protected override changed() {
    super.changed();
    Dispatcher.dispatchEvent("ActTreasureViwe_update");
    Dispatcher.dispatchEvent("ActTreasureGiftView_update");
    Dispatcher.dispatchEvent("ActTreasureTaskView_update");
  }

  getReardTimsData(time: number): Partial<Records["DunhuangClaim"]> {
    return this.claimed[time] ?? {};
  }

  getGiftBuyTimes(id: number) {
    return this.buyGift[id]?.times ?? 0;
  }

  // Board and prizes

  /** Suffix of the hunt's picture names. */
  getPlace() {
    return String(this.getShowContent()?.place ?? "");
  }

  getConfigByInde(place: number) {
    const board = DynamicConfigData.t_Dunhuang[this.getModuleID()] ?? {};
    return Object.values(board)
      .flat()
      .find(({ sort }) => sort === place);
  }

  getOddsRewardByType(group: number) {
    return [...(DynamicConfigData.t_Dunhuang[this.getModuleID()]?.[group] ?? [])];
  }

  getOdds(): PrizeOdds[] {
    const rows = Object.values(DynamicConfigData.t_DunhuangOddsshow[this.getModuleID()] ?? {});
    return rows.map(({ type, name, odds }) => ({
      name,
      chance: String(odds / 100),
      rewards: this.getOddsRewardByType(type).map(({ reward: [prize] }) => prize),
    }));
  }

  getSortByReward(reward: ResEntry) {
    return this.rewardMap.get(entryKey(reward))?.sort;
  }

  getBigReward(rewards: readonly ResEntry[]) {
    return rewards.find((reward) => this.rewardMap.get(entryKey(reward))?.type === GRAND_PRIZE_TYPE);
  }

  // Draws

  getCostId() {
    return DynamicConfigData.t_DunhuangConst[this.getModuleID()]?.itemId ?? 0;
  }

  override getCostList(draws: number) {
    return [{ type: CodeType.ITEM, code: this.getCostId(), amount: draws }];
  }

  /** Draws until the grand prize is guaranteed. */
  getLeft() {
    return Math.max(0, (DynamicConfigData.t_DunhuangConst[this.getModuleID()]?.number ?? 0) - this.times);
  }

  get isDrawing() {
    return RPCReq.isPending("Activity_Dunhuang_ChooseReward");
  }

  protected sendDraw(isTen: boolean, failed: () => void) {
    const activityType = this.activityType ?? 0;
    RPCReq.sendOrUndo(
      "Activity_Dunhuang_ChooseReward",
      { activityType, isTen },
      (reply) => this.drawn(reply),
      failed,
    );
  }

  /** If the board is open, it decides when the prizes are shown. */
  private drawn(reply: DrawReply) {
    if (reply.big) this.GetRecordList();
    if (!ViewManager.dispatchIfOpen("ActTreasureView", "Show_Draw_Reward", reply))
      this.showNormalReward(reply.rewards);
  }

  showNormalReward(rewards: readonly ResEntry[], isBig = false) {
    const grand = this.getBigReward(rewards);
    if (!isBig) this.showDraw({ rewards, model: this, cost: this.getCostList(TEN) });
    else if (grand) ViewManager.open("ActPrayLotteryBigRewardView", { rewards: [grand] });
  }

  GetRecordList() {
    this.requestWinners("Activity_Dunhuang_GetRecordList");
  }

  // Tasks, packs and milestones

  getLimitReward(): DrawMilestone[] {
    const rows = Object.values(DynamicConfigData.t_DunhuangTimesReward[this.getModuleID()] ?? {});
    return rows.map(({ time, reward }) => ({
      time,
      reward,
      isGot: this.getReardTimsData(time).isGet === true,
    }));
  }

  /** Claims all that are reached. */
  GetTimesReward() {
    RPCReq.send("Activity_Dunhuang_GetTimesReward", { activityType: this.activityType ?? 0 });
  }

  getTasks() {
    return Object.values(DynamicConfigData.t_DunhuangTaskConfig[this.getModuleID()] ?? {});
  }

  GetTaskReward(taskId: number) {
    RPCReq.sendConcurrently("Activity_Dunhuang_GetTaskReward", {
      activityType: this.activityType ?? 0,
      taskId,
    });
  }

  GetAllTaskReward() {
    RPCReq.send("Activity_Dunhuang_GetAllTaskReward", { activityType: this.activityType ?? 0 });
  }

  /** Those that can still be bought come first. */
  getGifts(): EventPack[] {
    return packsOnSale(this.activityType ?? 0, this.getModuleID(), (id) => this.getGiftBuyTimes(id));
  }

  /** One of the free packs requires a privilege card. */
  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege && this.hasActivity(this.activityType ?? 0)) this.updateRed();
  }

  override updateRed() {
    const key = `V_ACTIVITY_${this.activityType ?? 0}` as const;
    const isDue = ({ time, isGot }: DrawMilestone) => !isGot && time <= this.totalTimes;
    RedManager.updateValue(`${key}_TIMES`, this.getLimitReward().some(isDue));
    RedManager.updateValue(`${key}_TASK`, this.records.hasReady(this.getTasks()));
    RedManager.updateValue(
      `${key}_GIFT`,
      hasFreePack(this.getGifts(), (id) => this.getGiftBuyTimes(id)),
    );
  }
}
