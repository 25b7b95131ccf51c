import { DynamicConfigData, itemEntry, mergeEntries, type ResEntry } from "#game";
import { RPCReq } from "#net";
import { HiddenPrizesModel } from "./HiddenPrizesModel";
import { GREAT_PRIZE_CASKET_TYPE } from "./sharedWithServer";

/** When automatic opening gets new caskets. */
export enum OpenTreasureAutoType {
  k_Normal = 0,
  /** After a grand prize, or when all nine are open. */
  k_down = 1,
  /** Only when all nine are open. */
  k_downReward = 2,
}

const { k_down, k_downReward } = OpenTreasureAutoType;

/** Values of `openAll` in the request. */
const [ALL, UNTIL_GREAT] = [0, 1];

interface Content {
  costItemCode?: number;
  refreshCost?: ResEntry[];
  datas?: { poolId: number }[];
}

/** The casket game: nine closed caskets. The player knows the prizes, but not which casket holds which. */
export class ActOpenTreasureModel extends HiddenPrizesModel {
  poolInfos: readonly Records["CasketRecord"][] = [];
  autoType = k_down;

  override setReward({ poolInfos = [] }: Records["BoxBoard"]) {
    this.poolInfos = poolInfos;
  }

  private get content() {
    return (this.getShowContent() ?? {}) as Content;
  }

  // Caskets and prizes

  private rowOf({ poolId, id }: Records["CasketRecord"]) {
    return DynamicConfigData.t_BoxLotteryPool[poolId][id];
  }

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

  // Opening and replacing caskets

  /** Item code of the keys; undefined if opening is free. */
  getCostItem() {
    return this.content.costItemCode;
  }

  override getCostList(keys = 1): ResEntry[] {
    const costItemCode = this.getCostItem();
    return costItemCode ? [itemEntry(costItemCode, keys)] : [];
  }

  getRefreshCost() {
    return this.content.refreshCost ?? [];
  }

  override openOne(boxIndex: number) {
    if (this.isCostEnough(1, true)) this.sendWithBoxesPaused((failed) => this.unlock({ boxIndex }, failed));
  }

  /** As far as the keys last. */
  openAll(continuesAfterGrandPrize: boolean) {
    if (!this.isCostEnough(1, true)) return;
    this.sendWithBoxesPaused((failed) =>
      this.unlock({ openAll: continuesAfterGrandPrize ? ALL : UNTIL_GREAT }, failed),
    );
  }

  private get needsNewCaskets() {
    return this.isAllOpen || (this.autoType !== k_downReward && this.hasFoundGreat);
  }

  /** Always includes a key, so that new caskets are only bought if one can be opened. */
  override getStepCost() {
    return mergeEntries([...this.getCostList(), ...(this.needsNewCaskets ? this.getRefreshCost() : [])]);
  }

  protected sendDraw(_isTen: boolean, failed: () => void) {
    const openAll = this.autoType === k_downReward ? ALL : UNTIL_GREAT;
    const unlock = () => this.unlock({ openAll }, failed);
    if (this.needsNewCaskets) this.sendRefresh(unlock, failed);
    else unlock();
  }

  sendRefresh(onReply?: () => void, failed = () => {}) {
    RPCReq.purchase(
      "Activity_BoxLottery_Refresh",
      { activityType: this.activityType ?? 0 },
      ({ poolInfos }) => {
        this.poolInfos = poolInfos ?? [];
        this.refreshUiEvent();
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
        // Show only the newly opened caskets: another reply may already have shown the others.
        const before = this.poolInfos;
        this.poolInfos = poolInfos;
        const opened = poolInfos
          .filter(({ index }, i) => index && !before[i]?.index)
          .sort((a, b) => (a.index ?? 0) - (b.index ?? 0));
        this.onPrizesOpened(opened.map((info) => ({ id: info.index ?? 0, reward: this.rowOf(info).reward })));
      },
      failed,
    );
  }

  getPools() {
    return (this.content.datas ?? []).map(({ poolId }) =>
      Object.values(DynamicConfigData.t_BoxLotteryPool[poolId]),
    );
  }
}
