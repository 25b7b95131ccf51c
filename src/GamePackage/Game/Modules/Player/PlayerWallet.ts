import { BaseModel, Dispatcher, StringUtil, ViewManager } from "#core";
import { currentTap } from "#engine";
import {
  type BigNumLike,
  CodeType,
  DynamicConfigData,
  GameResType,
  GlobalUtil,
  ItemConfiger,
  ItemsUtil,
  MathUtil,
  type MoneyType,
  RollTips,
  StatType,
} from "#game";
import { SDKHelp, SDKUtil } from "#login";

/** Amounts of gold may be too large for a number. */
export interface Cost {
  type: number;
  code: number;
  amount: BigNumLike;
}

/** First parameter of "module_check" when purchases have changed. No listener uses it now. */
const PURCHASES = 13;

export class PlayerWallet extends BaseModel {
  /** By type, as the server sends them. Compare them only as big numbers. */
  moneyArr: Record<number, number | string> = {};
  stat: Record<number, number> = {};
  dailyStat: Record<number, number> = {};
  rechargeStat: Record<number, Records["RechargeStat"]> = {};

  updateMoney(type: MoneyType, amount: number | string) {
    this.moneyArr[type] = amount;
  }

  getMoneyByType(type: MoneyType) {
    return this.moneyArr[type] || 0;
  }

  canPay(costs?: readonly Cost[]) {
    return this.isCostEnough(costs, false);
  }

  /** By default, the player is told of the first missing one. */
  isCostEnough(costs?: readonly Cost[], tip = true) {
    return costs?.every((cost) => this.checkCostEnough(cost, tip)) ?? true;
  }

  checkCostEnough(cost?: Cost, tip = true) {
    if (!cost || !MathUtil.isBigger(cost.amount, ItemsUtil.spendableAmount(cost))) return true;
    if (tip) this.tipItem(cost);
    return false;
  }

  tipItem(cost: Cost, toastOnly = false) {
    const { type, code } = cost;
    if (type !== GameResType.Money && type !== GameResType.Item) return;
    // The first of two quick taps may have spent the last ones.
    if (currentTap()?.isSecond) return;
    const { t_item, Desc } = DynamicConfigData;
    if (!toastOnly && t_item[code]?.source?.length) return void ViewManager.open("ItemNotEnoughView", cost);
    const name =
      type === GameResType.Money ? ItemConfiger.getItemNameByCode(code, CodeType.MONEY) : t_item[code]?.name;
    RollTips.show(StringUtil.format(Desc.common_notEnough, name ?? Desc.player_expStr5));
  }

  setStat(stats?: Records["StatValue"][]) {
    if (!stats) return;
    for (const { type, value } of stats) this.stat[type] = value;
    Dispatcher.dispatchEvent("module_check", PURCHASES);
  }

  updateStat(type: StatType, value: number) {
    if (type === StatType.ChargeRmb) {
      const before = this.getStatByType(type);
      this.sendChargeStatus();
      if (!before) SDKUtil.eventTrack("complete_first_recharge");
      SDKUtil.payReport(value - before);
      SDKHelp.paySuccess();
    }
    this.stat[type] = value;
  }

  getStatByType(type: StatType) {
    return this.stat[type] ?? 0;
  }

  setDailyStat(stats: Records["StatValue"][] = []) {
    for (const { type, value } of stats) this.dailyStat[type] = value;
  }

  updateDailyStat(type: StatType, value: number) {
    this.dailyStat[type] = value;
    if (type === StatType.ChargeRmb) this.sendChargeStatus();
  }

  getDailyStatByType(type: StatType): number | undefined {
    return this.dailyStat[type];
  }

  updateRechargeStat(byPrice: PlayerWallet["rechargeStat"] = {}) {
    this.rechargeStat = byPrice;
  }

  getRechargeTimes(price: number) {
    return this.rechargeStat[price]?.times ?? 0;
  }

  /** The player has bought diamonds. */
  Money_Recharge(_event: string, { recharge, amount }: Pushes["Money_Recharge"]) {
    this.updateRechargeStat(recharge);
    if (amount > 0) RollTips.show(StringUtil.format(DynamicConfigData.Desc.recharge_get, amount));
    Dispatcher.dispatchEvent("charge_change");
  }

  /** A purchase changes many statistics, so the events are only dispatched once, after the last change. */
  private sendChargeStatus() {
    GlobalUtil.delayCallOnce("PlayerModel.sendChargeStatus", () => {
      Dispatcher.dispatchEvent("module_check", PURCHASES);
      Dispatcher.dispatchEvent("charge_status_change");
    });
  }
}
