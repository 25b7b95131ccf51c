/*
 * Keeps the progress of the wishes, sends them to the server and works out the chances from the
 * config. The score comes with the login data and again with each reply, after which the red dot
 * is checked and an event tells the window to redraw. The grouping by quality is made on first use
 * and then shared by the list of qualities, their spirits and their rates.
 */
import { BaseModel, Dispatcher } from "#core";
import { BigNumUtil, DynamicConfigData, ModelManager, RedManager } from "#game";
import { RPCReq } from "#net";
import { byQuality } from "../SpiritTables";

declare global {
  interface Models {
    WarriorSpiritLotteryModel: WarriorSpiritLotteryModel;
  }
  interface RedDots {
    WarriorSpiritLottery_enought: true;
  }
}

/** Wishes made at once with the second button. */
export const LARGE_BATCH = 10;

type Wish = Tables["t_WarriorSpiritWish"];

/**
 * Wishes: draws that give warrior spirits. Knows the progress ("blessing") towards a guaranteed red spirit, and the
 * chances.
 */
export class WarriorSpiritLotteryModel extends BaseModel {
  private score = 0;
  private qualityDic?: Map<number, Wish[]>;

  /** @published */
  getModel() {
    return ModelManager.WarriorSpiritModel;
  }

  loginPlayerDataShare({ warriorSpirit }: Records["PlayerBaseData"]) {
    // A player without a wish record starts at 0.
    this.score = warriorSpirit?.warriorSpiritWish?.score ?? 0;
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  pack_item_change(_event: string, changes: readonly { itemCode: number }[] = []) {
    // Checks again only if an item that wishes cost has changed. An event without a list of
    // changes does nothing.
    if (changes.some(({ itemCode }) => this.getCostList().some(({ code }) => code === itemCode)))
      this.redCheck();
  }

  /** Until the reply, the remaining lanterns (tickets) and the next price are unknown. */
  get isWishing() {
    return RPCReq.isPending("WarriorSpirit_WarriorSpiritWish");
  }

  reqWish(times: number) {
    // The score is stored before the event goes out, because the window reads it from here when it
    // redraws.
    RPCReq.sendOrder("WarriorSpirit_WarriorSpiritWish", { times }, ({ score = 0 }) => {
      this.score = score;
      this.redCheck();
      Dispatcher.dispatchEvent("WarriorSpirit_WarriorSpiritWish");
    });
  }

  getScore() {
    return this.score;
  }

  getCostList() {
    return ModelManager.WarriorSpiritModel.getCostConfig().consume;
  }

  getRedName() {
    return "WarriorSpiritLottery_enought" as const;
  }

  private redCheck() {
    const [lantern] = this.getCostList();
    if (!lantern) return;
    // The dot is for the large batch, not for a single wish: 9 lanterns leave it off, 10 turn it
    // on. The amount after the spread replaces the one in the config.
    RedManager.updateValue(
      this.getRedName(),
      ModelManager.PlayerModel.canPay([{ ...lantern, amount: LARGE_BATCH }]),
    );
  }

  getWishConfigs() {
    return Object.values(DynamicConfigData.t_WarriorSpiritWish);
  }

  /** @published */
  getWishConfigItem(id: number): Wish | undefined {
    return DynamicConfigData.t_WarriorSpiritWish[id];
  }

  private get wishesByQuality() {
    // Built once and kept, which relies on the wish config staying the same.
    this.qualityDic ??= byQuality(this.getWishConfigs(), (wish) => wish);
    return this.qualityDic;
  }

  /** Lowest first. */
  getQualityList() {
    return [...this.wishesByQuality.keys()];
  }

  getQualityIdList(quality: number) {
    return this.wishesByQuality.get(quality)?.map(({ id }) => id) ?? [];
  }

  getQualityRate(quality: number) {
    // A quality without wishes weighs 0. If its wishes weigh 5 and 10 out of 200 in total, the
    // result is 7.50%.
    const weightOf = (wishes: Wish[] = []) => wishes.reduce((sum, { weight }) => sum + weight, 0);
    const percent = BigNumUtil.getPercent(
      weightOf(this.wishesByQuality.get(quality)),
      weightOf(this.getWishConfigs()),
    );
    return `${percent.toFixed(2)}%`;
  }

  /** The spirits displayed above the altar, by position. */
  getShowRewardDic() {
    // Wishes without a position are left out, and so is position 0. If two share a position, the
    // later one replaces the earlier.
    return new Map(this.getWishConfigs().flatMap((wish) => (wish.showList ? [[wish.showList, wish]] : [])));
  }
}
