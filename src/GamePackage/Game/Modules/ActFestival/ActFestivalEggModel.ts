import { StringUtil, ViewManager } from "#core";
import {
  DynamicConfigData,
  type EventTab,
  type ResEntry,
  RollTips,
  sendOptimistically,
  TaskState,
} from "#game";
import { RPCReq } from "#net";
import { HiddenPrizesModel, type OpenedPrize } from "./HiddenPrizesModel";

/** Possible numbers of eggs on a floor. Each has its own layout. */
export enum EggMumType {
  num4 = 4,
  num9 = 9,
  num16 = 16,
}

const CHOICE = "Activity_EggLottery_SelectRare";

const LISTED_FLOORS = 4;

interface Content {
  cost?: ResEntry[];
  reward?: ResEntry[];
  oneKey?: number;
  loopFloor?: number;
  /** Grand prizes that replace those in the data table. */
  rareDatas?: { floorId: number; libId: number }[];
  tabList?: EventTab[];
  activeBg?: string;
  eggSrc1?: string;
  eggSrc2?: string;
}

/**
 * The egg game: floors of golden eggs. A player who finds a floor's grand prize also gets the prizes in the floor's
 * other eggs.
 */
export class ActFestivalEggModel extends HiddenPrizesModel {
  protected override titleType = 1;
  private data: Records["EggRecord"] = {};

  override setReward(data: Records["EggRecord"]) {
    this.data = data;
    this.records.reset({ ...data.records });
  }

  private get content() {
    return (this.getShowContent() ?? {}) as Content;
  }

  getFloor() {
    return this.data.floorId ?? 1;
  }

  /** The number that the player sees. It continues to rise when the floors start over. */
  getTotalFloor() {
    return this.data.totalFloor ?? 1;
  }

  /** Id of the chosen grand prize; 0 for none. A choice counts from the tap on. */
  getSelectId() {
    const choice = RPCReq.pendingBodies(CHOICE).findLast(
      ({ activityType }) => activityType === this.activityType,
    );
    return choice?.id ?? this.data.selectId ?? 0;
  }

  getGotBig() {
    return this.data.gotBig ?? false;
  }

  override getIndexReward(place: number): ResEntry | undefined {
    return this.data.reward?.[place]?.reward[0];
  }

  override isGreat(place: number) {
    const prize = this.getGotBig() ? this.getBigReward()?.reward[0] : undefined;
    const isGrandPrize = ({ reward: [entry] }: OpenedPrize) =>
      entry.code === prize?.code && entry.amount === prize.amount;
    return Object.values(this.data.reward ?? {}).find(isGrandPrize)?.id === place;
  }

  private get floors() {
    return DynamicConfigData.t_EggLottery[this.getModuleID()] ?? {};
  }

  getEggNum() {
    return this.floors[this.getFloor()]?.num ?? 0;
  }

  /** @published */
  getEggTypeIndex() {
    return Math.max(0, [EggMumType.num4, EggMumType.num9, EggMumType.num16].indexOf(this.getEggNum()));
  }

  getLeft() {
    return this.getEggNum() - Object.keys(this.data.reward ?? {}).length;
  }

  /** Pool of the floor's ordinary prizes. */
  getFloorSmallId(floor = this.getFloor()) {
    return this.floors[floor]?.poolId ?? 0;
  }

  getSmallRewardConfig() {
    return Object.values(DynamicConfigData.t_EggLotteryPool[this.getFloorSmallId()] ?? {});
  }

  getRepleaseBig() {
    return this.content.rareDatas ?? [];
  }

  /** Pool of the floor's possible grand prizes. */
  getFloorBigId(floor = this.getFloor()) {
    const replaced = this.getRepleaseBig().find(({ floorId }) => floorId === floor);
    return replaced?.libId ?? this.floors[floor]?.libId ?? 0;
  }

  /** If there are several grand prizes, the player chooses one. */
  getBigRewardConfigs(floor = this.getFloor()) {
    return DynamicConfigData.t_EggLotteryRarePool[this.getFloorBigId(floor)] ?? {};
  }

  /** @published */
  getBigIdList(id: number) {
    return Object.keys(DynamicConfigData.t_EggLotteryRarePool[id] ?? {}).map(Number);
  }

  /** @published */
  getBigRewardItem(id: number, row = 1) {
    return DynamicConfigData.t_EggLotteryRarePool[id]?.[row];
  }

  getFloorIsChose(floor = this.getFloor()) {
    return Object.keys(this.getBigRewardConfigs(floor)).length > 1;
  }

  /** Whether the floor's grand prize is announced on earlier floors. */
  getFloorIsChose2(floor = this.getFloor()) {
    return this.getBigRewardConfigs(floor)[1]?.show === 1;
  }

  /** The floor that follows the last one. */
  getLoopFloor() {
    return this.content.loopFloor ?? 1;
  }

  /** A grand prize, before any egg can be smashed. */
  get mustChoose() {
    return this.getFloorIsChose() && this.getSelectId() === 0;
  }

  getBigReward(floor = this.getFloor()) {
    const chosen = floor === this.getFloor() ? this.getSelectId() : 0;
    return this.getBigRewardConfigs(floor)[chosen || 1];
  }

  /** Floors with announced grand prizes: up to two passed ones, then those from the current floor on. */
  getCurFloorIdList() {
    const count = Object.keys(this.floors).length;
    const loop = this.getLoopFloor();
    const here = this.getTotalFloor();
    const floorAt = (total: number) =>
      total <= count ? total : loop + ((total - count - 1) % (count - loop + 1));
    const isAnnounced = (total: number) => this.getFloorIsChose2(floorAt(total));
    const numbers = (from: number, to: number) =>
      Array.from({ length: Math.max(0, to - from) }, (_, i) => from + i).filter(isAnnounced);
    // The floors repeat in rounds. If none was passed in this round, the last one of the previous round is listed.
    const roundStart = here - (this.getFloor() - (here > count ? loop : 1));
    const inRound = numbers(roundStart, here).slice(-2);
    const passed =
      inRound.length > 0 ? inRound : numbers(Math.max(1, roundStart - count), roundStart).slice(-1);
    return [...passed, ...numbers(here, here + LISTED_FLOORS * count)]
      .slice(0, LISTED_FLOORS)
      .map((total) => ({
        total,
        prize: this.getBigRewardConfigs(floorAt(total))[1].reward[0],
        isPassed: total < here,
        isHere: total === here,
      }));
  }

  // Prices and pictures

  override getCostList(hammers = 1) {
    return (this.content.cost ?? []).map((entry) => ({ ...entry, amount: entry.amount * hammers }));
  }

  /** The extra reward for each hammer used. */
  getRewardList() {
    return this.content.reward ?? [];
  }

  getTabList() {
    return this.content.tabList ?? [];
  }

  getBg() {
    return this.content.activeBg ?? "ActFestival_eggs";
  }

  getEggCloseUrl() {
    return `UI/ActFestival/${this.content.eggSrc1 ?? "egg_close1"}.png`;
  }

  getEggOpenUrl() {
    return `UI/ActFestival/${this.content.eggSrc2 ?? "egg_open1"}.png`;
  }

  // Smashing eggs

  /** Whether all eggs of this floor can be smashed at once. */
  getOneKeyShow() {
    const { oneKey } = this.content;
    return oneKey !== undefined && this.getFloor() >= oneKey;
  }

  /** Once the grand prize is found, the next draw enters the next floor first, so only the price is checked. */
  override canRun() {
    return (this.getGotBig() || this.canSmashAll()) && super.canRun();
  }

  private canSmashAll() {
    const { ActEggView_tip1 } = DynamicConfigData.Desc;
    if (!this.getOneKeyShow()) RollTips.show(StringUtil.format(ActEggView_tip1, this.content.oneKey ?? ""));
    else if (this.mustChoose) this.choose();
    else return true;
    return false;
  }

  override openOne(place: number) {
    if (this.mustChoose) this.choose();
    else if (this.isCostEnough(1, true))
      this.sendWithBoxesPaused((failed) => this.smash(place, false, failed));
  }

  protected sendDraw(_isTen: boolean, failed: () => void) {
    const smash = () => (this.canSmashAll() ? this.smash(0, true, failed) : failed());
    if (this.getGotBig()) this.reqNext(smash, failed);
    else smash();
  }

  /** @published */
  reqLottery(place: number, isAll = false) {
    if (isAll) this.drawReward(true);
    else this.openOne(place);
  }

  private smash(id: number, oneKey: boolean, failed: () => void) {
    RPCReq.sendOrUndo(
      "Activity_EggLottery_Lottery",
      { activityType: this.activityType ?? 0, id, oneKey },
      // The tapped egg must break first.
      ({ reward = {} }) =>
        this.onPrizesOpened(Object.values(reward).sort((a, b) => Number(b.id === id) - Number(a.id === id))),
      failed,
    );
  }

  reqNext(onReply?: () => void, failed = () => {}) {
    RPCReq.sendOrUndo(
      "Activity_EggLottery_Next",
      { activityType: this.activityType ?? 0 },
      () => {
        this.refreshUiEvent();
        onReply?.();
      },
      failed,
    );
  }

  choose() {
    const rows = Object.entries(this.getBigRewardConfigs());
    ViewManager.open("BoxChoseGiftView", {
      eventType: this.activityType,
      rewards: rows.map(([, { reward }]) => reward[0]),
      choseItemCode: this.getBigReward()?.reward[0].code,
      okFun: (place) => this.reqSelectReward(Number(rows[place][0])),
    });
  }

  reqSelectReward(id: number) {
    sendOptimistically(CHOICE, { activityType: this.activityType ?? 0, id }, () => this.refreshUiEvent());
  }

  // Rewards for hammers used

  getLimitReward() {
    return Object.values(DynamicConfigData.t_EggLotteryTask[this.getModuleID()] ?? {});
  }

  getLimitShowItem() {
    const all = this.getLimitReward();
    return all.find((row) => this.records.stateOf(row) !== TaskState.Claimed) ?? all.at(-1);
  }

  reqGetTaskReward() {
    RPCReq.send("Activity_EggLottery_GetTaskReward", { activityType: this.activityType ?? 0, id: 0 }, () =>
      this.refreshUiEvent(),
    );
  }

  override updateRed() {
    this.setRedDot(this.records.hasReady(this.getLimitReward()) || this.isCostEnough(1));
  }

  pack_item_change(_event: string, changes: readonly { itemCode?: number }[] = []) {
    const [cost] = this.activityType ? this.getCostList() : [];
    if (cost && changes.some(({ itemCode }) => itemCode === cost.code)) this.updateRed();
  }
}
