import { Dispatcher } from "#core";
import { Alert, DynamicConfigData, ModelManager, MoneyUtil, RollTips, StatType, TestType } from "#game";
import { AgentConfiger, LoginDesc, SDKUtil } from "#login";
import { PHPUtil, RPCReq } from "#net";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../../main/globals";
import { type ChargeEntry, StoreProducts } from "./StoreProducts";

declare global {
  interface EventNames {
    buyGift_Success: [rechargeType: number | undefined, amount: number];
  }
}

/** They tell the server which offer is paid for, as one text joined with "_". Empty for diamonds. */
export type DirectBuyParams = (string | number)[];

type Payment = [
  amount: number,
  productName: string,
  params: DirectBuyParams,
  giveGold: number | null,
  rechargeType?: number,
  isGift?: boolean,
  showName?: string,
];

/** Product types of the platform's store. Tickets lower a price. All other types are gifts at their full price. */
enum Kind {
  Recharge = 1,
  RechargeByTicket = 4,
  GiftByTicket = 26,
}

/** The operator's spending limit in yuan, both per day and in total, unless the settings name another. */
const DEFAULT_LIMIT = 1000;
const TICKET_FIELD = 8;
const GOLD_PER_YUAN = 10;
/** `ret` in the reply to a refused test command. */
const REFUSED = 1;

/**
 * The part of `RechargeModel` that pays with real money: through the platform, or by a test command if there is none.
 */
export class Payments extends StoreProducts {
  /**
   * When the last payment for each product began, in seconds of server time. `SDKUtil` refuses another one for some
   * seconds.
   */
  sdkPayTime: Record<string, number> = {};

  /** In yuan. */
  getTotalChargeMoney() {
    return ModelManager.PlayerModel.getStatByType(StatType.ChargeRmbReal) / 100;
  }

  getDailyTotalChargeMoney() {
    return ModelManager.PlayerModel.getDailyStatByType(StatType.ChargeRmb) ?? 0;
  }

  /**
   * Players who have reached the operator's spending limit can only pay if they have coins on the platform, or if the
   * request that checks their IP address fails.
   */
  doPay(...payment: Payment) {
    const pay = this.ifStillLoggedIn(() => this.payHandler(...payment));
    const setting = LoadingConfig.publicSetting;
    if (Number(setting?.officialAccountPaySwitch) !== 1 || AgentConfiger.isAudit()) return pay();
    const isBeyond =
      this.getTotalChargeMoney() >= (Number(setting.officialAccountTotalPayNum) || DEFAULT_LIMIT) ||
      this.getDailyTotalChargeMoney() >= (Number(setting.officialAccountDayPayNum) || DEFAULT_LIMIT);
    if (!isBeyond) return pay();
    const showLimitNotice = this.ifStillLoggedIn(() =>
      Alert.show({ text: setting.officialAccountPayContent ?? "", type: "ok", onOk() {} }),
    );
    PHPUtil.checkIp({
      onFailed: pay,
      onSuccess: () =>
        PHPUtil.getPlatformCoin({
          onSuccess: (reply) =>
            "coin_balance" in reply && Number(reply.coin_balance) > 0 ? pay() : showLimitNotice(),
          onFailed: showLimitNotice,
        }),
    });
  }

  payHandler(...payment: Payment) {
    const [amount, productName, params, giveGold, rechargeType, isGift = false] = payment;
    const { usesTicket, price } = this.checkTicket(isGift, amount);
    if (usesTicket) params[TICKET_FIELD] = 1;
    if (!globals.__SDK_LOGIN__) return simulatePayment(price, ...payment);
    const order = () => {
      if (!this.chargeList) return RollTips.show(LoginDesc.recharge_noOrder);
      const product = this.chargeList.find(
        (entry) => Number(entry.money) === price && isOfKind(entry, isGift, usesTicket),
      );
      if (!product) return RollTips.show(DynamicConfigData.Desc.recharge_noSetting);
      const { productId, gold, money } = product;
      SDKUtil.pay(
        productId,
        isGift ? 0 : gold,
        productName,
        Number(money),
        params.join("_"),
        price,
        giveGold,
      );
      Dispatcher.dispatchEvent("buyGift_Success", rechargeType, amount);
    };
    this.whenListed(order);
  }

  /** Only simulated payments are checked: during real ones, the platform's page covers the game. */
  protected isBeingPaid(rechargeType: number, id: number) {
    return RPCReq.pendingBodies("Test_Cmd").some(({ msg }) => msg?.startsWith(`0_${rechargeType}_${id}_`));
  }

  /** This game has no tickets, although `Kind` provides for them. */
  checkTicket(_isGift: boolean, amount: number) {
    return { usesTicket: false, price: amount };
  }
}

function isOfKind({ type }: ChargeEntry, isGift: boolean, usesTicket: boolean) {
  const kind = Number(type);
  if (!isGift) return kind === (usesTicket ? Kind.RechargeByTicket : Kind.Recharge);
  return usesTicket ? kind === Kind.GiftByTicket : !(kind in Kind);
}

function simulatePayment(
  basePrice: number,
  ...[amount, name, params, giveGold, rechargeType, isGift, showName = ""]: Payment
) {
  const { Desc } = DynamicConfigData;
  const inCents = MoneyUtil.needChangeMoney() && globals.__LANGUAGE__ !== "kr";
  const [price, sum] = [basePrice, amount].map((value) => (inCents ? Math.round(value * 100) : value));
  const names = name + Desc.descAuto280 + showName;
  const [begun, done, failed] = isGift
    ? [Desc.descAuto279 + names, Desc.descAuto281 + names, Desc.descAuto282]
    : [Desc.descAuto283, Desc.descAuto284, Desc.descAuto285];
  const what = isGift
    ? { value1: rechargeType }
    : { value1: 0, value3: (giveGold ?? 0) + GOLD_PER_YUAN * (sum - price) };
  RollTips.show(begun);
  RPCReq.sendConcurrently(
    "Test_Cmd",
    { type: TestType.Recharge, ...what, value2: price, msg: params.join("_") },
    ({ ret }) => {
      RollTips.show(ret === REFUSED ? failed : done);
      if (ret !== REFUSED) Dispatcher.dispatchEvent("buyGift_Success", rechargeType, price);
    },
    () => RollTips.show(failed),
  );
}
