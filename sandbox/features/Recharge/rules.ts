/*
 * Answers the client's purchase requests and joins the payment code to the game's hooks. The
 * requests differ in what they take: coupons, vouchers or silver notes, or the offer's own cost
 * when it has no price. All of them get a checked offer first, then pay, then deliver, so a
 * refusal at an earlier step hands out nothing. Only a platform order and the Recharge command
 * book real money.
 */
import {
  ActivityType,
  canPay,
  grant,
  itemAmount,
  moneyAmount,
  type Player,
  pay,
  refuse,
  rules,
  showReward,
} from "#rules";
import { confirmUnseenOrders, orderPaid } from "./orders";
import {
  buyWithoutMoney,
  closeDay,
  DIAMONDS,
  offerInOrder,
  offerOf,
  recordPayment,
  requireAvailable,
  requirePaidOffer,
  statistics,
} from "./purchases";

export { web } from "./orders";

const NOT_SOLD = -1;

const constant = (player: Player, name: string) => player.row("t_const", name).value ?? 0;
/**
 * A price without a row in the table is used unchanged as the number of cents.
 */
const centsOf = (player: Player, price: number) => player.tables.t_cnusd[price]?.USD ?? price;

/** Packs of coupons are only sold for real money. */
function requireVoucherOffer(player: Player, type: number, id: number, count = 1) {
  if (type === ActivityType.CouponShop) refuse("Coupon_GMCouponGiftCanNotBuy");
  return requirePaidOffer(player, type, id, count);
}

/**
 * The coupon price is that of one piece; pay gets the count, and the same count is delivered.
 */
function buyWithCoupons(player: Player, type: number, id: number, count: number) {
  const offer = requireVoucherOffer(player, type, id, count);
  pay(player, [moneyAmount("Coupon", offer.price)], "Coupon_CouponCost", count);
  offer.deliver(count);
}

export default rules({
  Login_PlayerData: statistics,
  Login_PlayerDataEx: statistics,
  Login_PlayerDataFinished: confirmUnseenOrders,
  newDay: closeDay,
  orderPaid,

  Activity_QueryGiftPrice(player, { rechargeType, id }) {
    const offer = offerOf(player, rechargeType, id);
    // Unknown offers and those without a price answer -1, while a priced one that is sold out or
    // over makes requireAvailable refuse.
    return { price: offer?.price ? requireAvailable(offer).price : NOT_SOLD };
  },

  Activity_GMPurchaseGift(player, { rechargeType, id }) {
    const offer = requireVoucherOffer(player, rechargeType, id);
    const vouchers = [itemAmount(constant(player, "Vouchers"), offer.price)];
    const note = constant(player, "SilverNoteItem");
    // The two are never mixed: 6 yuan cost 6 vouchers or, if the player has fewer, 99 notes at a
    // rate of 99 cents. With no note item configured, vouchers remain the only way.
    const price =
      note && !canPay(player, vouchers) ? [itemAmount(note, centsOf(player, offer.price))] : vouchers;
    pay(player, price, "Coupon_GMCouponCost");
    offer.deliver(1);
    return {};
  },

  Activity_OneSalePurchaseGift(player, { rechargeType, id, amount }) {
    buyWithCoupons(player, rechargeType, id, amount);
    return {};
  },

  Activity_BatchSurpriseGift(player, { rechargeType, ids = [], amount }) {
    if (rechargeType !== ActivityType.SurpriseGift || ids.length === 0) refuse("ParamError");
    // The amount applies to each id, not to all of them together, and each is paid for separately.
    for (const id of ids) buyWithCoupons(player, rechargeType, id, amount);
    return {};
  },

  Activity_BuyGift(player, { activityType, id, num = 1 }) {
    buyWithoutMoney(player, activityType, id, num);
    return {};
  },

  offers: {
    CouponShop(player, id) {
      const pack = player.row("t_CouponShop", ActivityType.CouponShop)[1][id];
      const deliver = () => showReward(player, grant(player, pack.reward, "Activity_BuyCouponShop"));
      // An unknown id gives undefined here; deliver reads the pack only when called, so defining
      // it beforehand does no harm.
      return pack && { price: pack.price, left: Number.POSITIVE_INFINITY, deliver };
    },
  },

  commands: {
    /** Simulates a payment in builds without a platform. Clients abroad may send the price in cents. */
    Recharge(player, { value1: type, value2: sum, msg }) {
      // Accepts either currency: for a price of 6, both 6 and its 99 cents fit.
      const fits = (price: number) => sum === price || sum === centsOf(player, price);
      const tier = player.rows("t_Recharge").find(({ recharge }) => fits(recharge));
      // A diamond pack's id is its price in yuan, so 99 cents first have to be traced back to the
      // tier of 6. Other types carry their id in msg.
      const id = type === DIAMONDS ? (tier?.recharge ?? sum) : offerInOrder(msg, sum)[1];
      const offer = requirePaidOffer(player, type, id);
      // Needed for gifts above all, whose id comes from the text and says nothing about the sum.
      if (!fits(offer.price)) refuse("ParamError");
      recordPayment(player, offer.price, type);
      offer.deliver(1);
    },
  },
});
