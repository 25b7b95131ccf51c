import { DynamicConfigData, itemEntry, mergeEntries, type ResEntry } from "#game";
import { RPCReq } from "#net";
import { HiddenPrizesModel } from "./HiddenPrizesModel";
import { GREAT_PRIZE_CASKET_TYPE } from "./sharedWithServer";

/** How caskets are opened by themselves. */
export enum OpenTreasureAutoType {
  k_Normal = 0,
  /** A new shelf as soon as the great prize is found. */
  k_down = 1,
  /** All of a shelf, then the next one. */
  k_downReward = 2,
}

const { k_down, k_downReward } = OpenTreasureAutoType;

/** `openAll` of a request. */
const [ALL, UNTIL_GREAT] = [0, 1];

interface Content {
  costItemCode?: number;
  refreshCost?: ResEntry[];
  datas?: { poolId: number }[];
}

/** Nine caskets on a shelf: what they hold is known, but not which of them holds what. */
export class ActOpenTreasureModel extends HiddenPrizesModel {
  poolInfos: readonly Records["CasketRecord"][] = [];
  autoType = k_down;

  override setReward({ poolInfos = [] }: Records["BoxBoard"]) {
    this.poolInfos = poolInfos;
  }

  private get content() {
    return (this.getShowContent() ?? {}) as Content;
  }

  // The shelf

  private rowOf({ poolId, id }: Records["CasketRecord"]) {
    return DynamicConfigData.t_BoxLotteryPool[poolId][id];
  }

  /** All that the caskets hold or have held, great prizes first. */
  getRewardList() {
    const all = this.poolInfos.map((info) => {
      const { reward, type } = this.rowOf(info);
      return { prize: reward[0], isFound: Boolean(info.index), isGreat: type === GREAT_PRIZE_CASKET_TYPE };
    });
    return all.sort((a, b) => Number(b.isGreat) - Number(a.isGreat));
  }

  override getIndexReward(place: number) {
    const info = this.poolInfos.find(({ index }) => index === place);
    return info && this.rowOf(info).reward[0];
  }

  override isGreat(place: number) {
    return this.poolInfos.some(
      (info) => info.index === place && this.rowOf(info).type === GREAT_PRIZE_CASKET_TYPE,
    );
  }

  private get isAllOpen() {
    return this.poolInfos.every(({ index }) => index);
  }

  private get hasFoundGreat() {
    return this.poolInfos.some((info) => info.index && this.rowOf(info).type === GREAT_PRIZE_CASKET_TYPE);
  }

  getEggCloseUrl() {
    return "UI/ActFestival/box_close1.png";
  }

  getEggOpenUrl() {
    return "UI/ActFestival/box_open1.png";
  }

  // Opening

  override getCostList(keys = 1): ResEntry[] {
    const { costItemCode } = this.content;
    return costItemCode ? [itemEntry(costItemCode, keys)] : [];
  }

  getRefreshCost() {
    return this.content.refreshCost ?? [];
  }

  override openOne(boxIndex: number) {
    if (this.isCostEnough(1, true)) this.drawOnly((failed) => this.unlock({ boxIndex }, failed));
  }

  /** All that are shut, as far as the keys last. */
  openAll(goesOn: boolean) {
    if (!this.isCostEnough(1, true)) return;
    this.drawOnly((failed) => this.unlock({ openAll: goesOn ? ALL : UNTIL_GREAT }, failed));
  }

  /** A run leaves the shelf for a new one. */
  private get isDone() {
    return this.isAllOpen || (this.autoType !== k_downReward && this.hasFoundGreat);
  }

  /** A new shelf isn't paid for without a key for its first casket. */
  override getStepCost() {
    return mergeEntries([...this.getCostList(), ...(this.isDone ? this.getRefreshCost() : [])]);
  }

  /** A step of a run. */
  protected sendDraw(_isTen: boolean, failed: () => void) {
    const openAll = this.autoType === k_downReward ? ALL : UNTIL_GREAT;
    const unlock = () => this.unlock({ openAll }, failed);
    if (this.isDone) this.sendRefresh(unlock, failed);
    else unlock();
  }

  sendRefresh(onReply?: () => void, failed = () => {}) {
    RPCReq.purchase(
      "Activity_BoxLottery_Refresh",
      { activityType: this.activityType ?? 0 },
      ({ poolInfos }) => {
        this.poolInfos = poolInfos ?? [];
        this.update();
        onReply?.();
      },
      failed,
    );
  }

  private unlock(which: { boxIndex?: number; openAll?: number }, failed: () => void) {
    RPCReq.sendConcurrently(
      "Activity_BoxLottery_Lottery",
      { activityType: this.activityType ?? 0, ...which },
      ({ poolInfos = [] }) => {
        // What another answer has brought meanwhile was shown with that.
        const before = this.poolInfos;
        this.poolInfos = poolInfos;
        const opened = poolInfos
          .filter(({ index }, i) => index && !before[i]?.index)
          .sort((a, b) => (a.index ?? 0) - (b.index ?? 0));
        this.arrived(opened.map((info) => ({ id: info.index ?? 0, reward: this.rowOf(info).reward })));
      },
      failed,
    );
  }

  // Odds

  /** The rows of each pool from which caskets are filled. */
  getPools() {
    return (this.content.datas ?? []).map(({ poolId }) =>
      Object.values(DynamicConfigData.t_BoxLotteryPool[poolId]),
    );
  }
}
