/*
 * Decides how an offer is paid for and starts that payment. `buy` leads to `directBuy`, which
 * compares the player's balances with the price and picks one way: the window for vouchers or
 * silver notes, coupons, the coupon shop, or real money through the inherited `doPay`. The windows
 * get callbacks, so a purchase goes on only when the player taps a button there. For real money
 * the server is first asked for the current price, except for diamond packs.
 */
import { StringUtil, ViewManager } from "#core";
import {
  Alert,
  CodeType,
  ConstConfiger,
  DynamicConfigData,
  GameResType,
  GMethodUtil,
  ItemConfiger,
  MathUtil,
  ModelManager,
  MoneyType,
  MoneyUtil,
  type ResEntry,
  RollTips,
} from "#game";
import { LoginDesc, SDKUtil } from "#login";
import { RPCReq } from "#net";
import { globals } from "../../../../main/globals";
import { type DirectBuyParams, Payments } from "./Payments";

declare global {
  interface Models {
    RechargeModel: RechargeModel;
  }
}

/** An offer to be paid with vouchers or silver notes. */
export interface PayInfo {
  /** Contains the silver notes' item code, if the offer is paid with them. */
  haiwai?: Tables["t_const"];
  /** Unused, always 0. */
  onSale: number;
  /** In vouchers or silver notes. */
  USDMoney: number;
  price: number;
  rechargeType: number;
  id: number;
  showName: string;
  uid: number;
  blessingId: number;
}

export interface OfferRow {
  id: number;
  activityType: number;
  name: string;
  showName1: string;
  price: number;
  newPrice?: number;
}

/** `rechargeType` of diamond packs. */
export const PLAIN_RECHARGE = 0;
/**
 * Reply of the price query, in place of a price, for an offer that can't be bought.
 */
const NOT_SOLD = -1;
const BT_RATE = 100;
/** Moves the icon down, in pixels. */
const PICTURE_OFFSET = -5;

const heldCoupons = () => Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Coupon));
const couponPicture = () => GMethodUtil.getRichTextMoneyImgStr1(MoneyType.Coupon, PICTURE_OFFSET);

/** Every purchase for money, or for vouchers or coupons instead, goes through this model. The goods arrive by push. */
export class RechargeModel extends Payments {
  static isBt = MoneyUtil.isBt;
  static isOnSale = MoneyUtil.isOnSale;

  static getBtRate() {
    return BT_RATE;
  }

  /** Whether a player with too few coupons is sent to the coupon shop during a sale. */
  static isGotoShop() {
    // In the BT edition nobody is sent there. On iOS the constant `iosRecharge` switches it off
    // too, and `directBuy` then goes on to real money.
    return !RechargeModel.isBt() && !(SDKUtil.isIos() && ConstConfiger.getValueByKey("iosRecharge"));
  }

  /**
   * `false` until the login data has arrived. After that a missing value is stored as an empty
   * object, so the two cases stay distinct.
   */
  rechargeStat: Records["PlayerBaseData"]["rechargeStat"] | false = false;

  loginPlayerDataShare({ rechargeStat }: Records["PlayerBaseData"]) {
    this.updateRechargeStat(rechargeStat);
  }

  purchase_lost() {
    RollTips.show(LoginDesc.recharge_noOrder);
  }

  updateRechargeStat(stat: Records["PlayerBaseData"]["rechargeStat"] = {}) {
    this.rechargeStat = stat;
  }

  canDirectBuys() {
    return RechargeModel.isOnSale() && RechargeModel.isGotoShop();
  }

  /**
   * Key under which "don't ask again today" is stored, not the name of a view. With another key,
   * players who have hidden the question today would be asked again.
   */
  getOnSaleAlertType() {
    return "OnSaleAlertViewOnScale";
  }

  /** At the current price. With coupons, up to `maxBuy` can be bought at once. */
  buy(
    { price, newPrice, activityType, id, name, showName1 }: OfferRow,
    maxBuy = 1,
    rewards?: readonly ResEntry[],
  ) {
    this.directBuy(
      MoneyUtil.getPrice(price, newPrice),
      activityType,
      id,
      name,
      null,
      showName1,
      null,
      maxBuy,
      rewards,
    );
  }

  /**
   * Prefers vouchers, then silver notes, then coupons, if the player has enough of them. Otherwise offers the coupon
   * shop (only during a sale) or takes real money.
   */
  directBuy(
    price: number,
    rechargeType: number,
    id: number,
    name: string,
    uid: string | null,
    showName: string,
    blessingId?: string | null,
    maxBuy?: number | null,
    rewards?: readonly ResEntry[] | null,
    realMoneyOnly = false,
  ) {
    // Multiplies only the amount handed to `doPay`, not the price inside the order. With
    // `realMoneyOnly` in the BT edition, a real price of 6 is paid as 600 while the order's field
    // says 6.
    const rate = realMoneyOnly && RechargeModel.isBt() ? BT_RATE : 1;
    const payWithMoney = () => {
      const { Desc } = DynamicConfigData;
      // Diamond packs skip the price query, and no order fields are built for them.
      if (rechargeType === PLAIN_RECHARGE)
        return this.doPay(this.getRealPrice(realMoneyOnly, price) * rate, LoginDesc.recharge_name, [], 0);
      this.checkRealPrice(price, id, rechargeType, (confirmed) => {
        if (!globals.__IS_RELEASE__ && (!name || !showName)) console.error(Desc.recharge_nameErr);
        if (!globals.__IS_RELEASE__ && confirmed === 0) console.error(Desc.Shop_desc3);
        // From here on the price confirmed by the server counts, which can differ from the `price`
        // that was passed in.
        const real = this.getRealPrice(realMoneyOnly, confirmed);
        const params = this.getDirectBuyParam(rechargeType, id, real, name, showName, uid, blessingId);
        const productName = showName || name || Desc.recharge_directBuyGift;
        this.doPay(real * rate, productName, params, null, rechargeType, true, showName);
      });
    };
    // Must come before the balances are looked at. Otherwise a player with enough vouchers would
    // get the voucher window.
    if (realMoneyOnly) return payWithMoney();
    const items = itemsThatPay(price);
    const offer = { rechargeType, id, showName };
    if (items) {
      const payInfo = {
        ...offer,
        ...items,
        onSale: 0,
        price,
        uid: Number(uid),
        blessingId: Number(blessingId ?? 0),
      };
      // Declining leads straight to real money. Coupons aren't tried then, even if the player has
      // enough of them.
      ViewManager.open("InnerPayView", { payInfo, noFunc: payWithMoney });
    } else if (heldCoupons() >= price) {
      const send = (amount: number) => RPCReq.purchase("Activity_OneSalePurchaseGift", { ...offer, amount });
      this.payCoupons(rechargeType, price, name, maxBuy ?? 1, rewards ?? [], send);
    } else if (this.canDirectBuys()) this.gotoShop(heldCoupons());
    else payWithMoney();
  }

  payWithItems({ rechargeType, id, showName, uid, blessingId }: PayInfo) {
    RPCReq.purchase("Activity_GMPurchaseGift", { rechargeType, id, showName, uid, blessingId });
  }

  /**
   * Buys several gifts at once with coupons. `price` is the sum for all `ids`, as it is compared
   * and confirmed only once. Nothing happens outside a sale, and real money is no alternative
   * here.
   */
  directBuys(price: number, rechargeType: number, ids: number[], _showName: string) {
    if (!this.canDirectBuys()) return;
    if (heldCoupons() < price) return this.gotoShop(heldCoupons());
    this.confirmCoupons(rechargeType, price, DynamicConfigData.Desc.recharge_theseGifts, 1, (amount) =>
      RPCReq.purchase("Activity_BatchSurpriseGift", { ids, rechargeType, amount }),
    );
  }

  gotoShop(held: number, onNo?: () => void) {
    const { Desc } = DynamicConfigData;
    Alert.show({
      text: StringUtil.format(Desc.Shop_onSaleTips, couponPicture(), held),
      type: "yes_no",
      yesText: Desc.Shop_onSaleGo,
      onYes: () => ViewManager.open("OnSaleRechargeView"),
      onNo,
    });
  }

  /**
   * Calls back only if the purchase may go on. With 30 shown, a reply of 30 continues at once, 25
   * makes the player confirm the new price first, and -1 only shows a message. If this offer is
   * already being paid, nothing is requested.
   */
  checkRealPrice(shown: number, id: number, rechargeType: number, onConfirmed: (price: number) => void) {
    if (this.isBeingPaid(rechargeType, id)) return;
    RPCReq.purchase("Activity_QueryGiftPrice", { id, rechargeType }, ({ price }) => {
      const { Desc } = DynamicConfigData;
      if (price === shown) return onConfirmed(price);
      if (price === NOT_SOLD) return RollTips.show(Desc.recharge_noSetting);
      const text = StringUtil.format(Desc.recharge_changeMoney, MoneyUtil.getMoneyNumByBlue(price));
      Alert.show({ text, type: "yes_no", onYes: () => onConfirmed(price) });
    });
  }

  /** Converted to the player's currency, but during a sale or in the BT edition only if `realMoneyOnly`. */
  getRealPrice(realMoneyOnly: boolean, price: number) {
    return Number(MoneyUtil.getMoneyNumByBlue(price, false, false, realMoneyOnly));
  }

  /**
   * Fields are told apart by position, so empty ones become 0 instead of being left out. Type 5,
   * id 12, price 30 and "Gift" for both names, without `uid` and `blessingId`, give 0, 5, 12,
   * Gift, 30, Gift, 0, 0, 0, 0.
   */
  getDirectBuyParam(
    rechargeType: number,
    id: number,
    realPrice: number,
    name: string,
    showName: string,
    uid?: string | null,
    blessingId?: string | null,
    leading = 0,
  ): DirectBuyParams {
    const [plainName, plainShowName] = [name, showName].map((text) => this.filterSpecMask(text));
    const fields = [leading, rechargeType, id, plainName, realPrice, plainShowName, uid, blessingId, 0, 0];
    return fields.map((field) => field || 0);
  }

  /** "_" separates the fields of an order. */
  filterSpecMask(text?: string | null) {
    return String(text ?? "").replaceAll("_", "-");
  }

  private payCoupons(
    eventType: number,
    price: number,
    name: string,
    maxBuy: number,
    itemCells: readonly ResEntry[],
    send: (count: number) => void,
  ) {
    const held = heldCoupons();
    if (maxBuy <= 1) return price > 0 ? this.confirmCoupons(eventType, price, name, 1, send) : send(1);
    ViewManager.open("OnSaleBuyItemView", {
      eventType,
      notLimit: true,
      showMax: true,
      itemCells,
      maxConfigBuyNum: maxBuy,
      buyItemTimes: 0,
      costItem: { type: CodeType.MONEY, code: MoneyType.Coupon, amount: price },
      // `notLimit` lets the player choose more than the coupons cover, so the total is checked
      // here. At a price of 30 with 100 coupons, a count of 3 asks to confirm 90, while 4 would
      // cost 120 and leads to the shop.
      buyFun: (count: number) =>
        price * count <= held
          ? this.confirmCoupons(eventType, price * count, `${name}x${count}`, count, send)
          : this.gotoShop(held),
    });
  }

  private confirmCoupons(
    eventType: number,
    total: number,
    what: string,
    buyNum: number,
    onYes: (count: number) => void,
  ) {
    const alertType = this.getOnSaleAlertType();
    // If the player has hidden the question for today, the purchase is sent without asking.
    if (!Alert.shouldTodayAlert(alertType)) return onYes(buyNum);
    ViewManager.open("OnSaleAlertView", {
      eventType,
      buyNum,
      alertType,
      text: StringUtil.format(DynamicConfigData.Desc.summon_costTip, couponPicture() + total, what),
      numStr: `${MathUtil.toMoneyStr(heldCoupons())}/${MathUtil.toMoneyStr(total)}`,
      iconUrl: ItemConfiger.getItemIconByCode(MoneyType.Coupon, GameResType.Money, true),
      onYes,
    });
  }
}

/**
 * Vouchers count one to one, silver notes by the converted price. For a price of 30, 30 vouchers
 * are enough; otherwise the notes must cover `getUSDMoney(30)`. `undefined` means that neither
 * suffices or that no silver notes are configured.
 */
function itemsThatPay(price: number): Pick<PayInfo, "haiwai" | "USDMoney"> | undefined {
  const held = (code: number) => ModelManager.PackModel.getItemsFromAllPackByCode(code);
  if (held(ItemConfiger.getTicketItemInfo().code) >= price) return { USDMoney: price };
  const haiwai = DynamicConfigData.t_const.SilverNoteItem;
  const USDMoney = MoneyUtil.getUSDMoney(price);
  return haiwai?.value && held(haiwai.value) >= USDMoney ? { haiwai, USDMoney } : undefined;
}
