/*
 * Finds offers by recharge type and id, checks whether they can be bought, and keeps account of
 * the money spent. Diamond packs are built here, while all other offers come from the hook of a
 * running event. Buying takes a checked offer, then the payment, then the offer's deliver. Real
 * money is booked separately through recordPayment, so purchases with coupons or vouchers leave
 * the spending untouched.
 */
import {
  ActivityType,
  grant,
  increaseCounter,
  isIntegerWithin,
  isOpen,
  moneyAmount,
  type Offer,
  type Player,
  pay,
  refuse,
  rulesOf,
  StatType,
  storedState,
} from "#rules";
import { eventStart, isRunning } from "../Activity/runningEvents";

/** `rechargeType` of diamond packs; their id is their price. */
export const DIAMONDS = 0;

/** The first purchase at each price brings this many times the diamonds. */
const FIRST_TIME = 2;
/**
 * Limits the count sent by a client, which matters for offers whose left is infinite.
 */
const MAX_AT_ONCE = 9999;

const spending = storedState("Recharge", () => ({
  /** In yuan. */
  total: 0,
  today: 0,
  first: 0,
  timesByPrice: {} as Record<number, number>,
}));

export function offerOf(player: Player, type: number, id: number): Offer | undefined {
  if (type === DIAMONDS) return isOpen(player, "Recharge") ? diamondsFor(player, id) : undefined;
  const name = ActivityType[type] as keyof typeof ActivityType;
  return isRunning(player, name) ? rulesOf(player).exclusiveHooks.offers[name]?.(player, id) : undefined;
}

/**
 * ParamError stands for an unknown offer or a count that isn't a whole number from 1 to 9999; a
 * known offer that is over or has too few left gives BuyGift_GiftTimesDone.
 */
export function requireAvailable(offer: Offer | undefined, count = 1) {
  if (!offer || !isIntegerWithin(count, 1, MAX_AT_ONCE)) return refuse("ParamError");
  return offer.left >= count && !offer.isOver ? offer : refuse("BuyGift_GiftTimesDone");
}

function requireOffer(player: Player, type: number, id: number, count: number) {
  const name = ActivityType[type] as keyof typeof ActivityType | undefined;
  // Checked before the lookup, which would also find nothing and end in the less telling
  // ParamError. An unknown type has no name and does end there.
  if (type !== DIAMONDS && name && eventStart(player, name) === undefined) refuse("Active_End");
  return requireAvailable(offerOf(player, type, id), count);
}

/**
 * The counterpart of buyWithoutMoney: offers with a price pass only here, those without one only
 * there, so a priced gift can't be had for nothing.
 */
export function requirePaidOffer(player: Player, type: number, id: number, count = 1) {
  const offer = requireOffer(player, type, id, count);
  return offer.price > 0 ? offer : refuse("ParamError");
}

export function buyWithoutMoney(player: Player, type: number, id: number, count: number) {
  const offer = requireOffer(player, type, id, count);
  if (offer.price > 0) refuse("ParamError");
  const { cost = [] } = offer;
  // A function works out the cost of the whole count itself, whereas a list is the cost of one
  // piece and needs the count passed on.
  if (typeof cost === "function") pay(player, cost(count), "Activity_BuyDailyGiftCost");
  else pay(player, cost, "Activity_BuyDailyGiftCost", count);
  offer.deliver(count);
}

/** `expand`: the client's `DirectBuyParams` as one text. */
export function offerInOrder(expand: string, price: number): [type: number, id: number] {
  // The first part is skipped: "0_999_1" gives type 999 and id 1. An empty text means a diamond
  // pack, whose id is its price.
  const [, type, id] = expand.split("_").map(Number);
  return expand === "" ? [DIAMONDS, price] : [type, id];
}

function diamondsFor(player: Player, price: number): Offer | undefined {
  const tier = player.tables.t_Recharge[price];
  if (!tier) return undefined;
  const deliver = (count: number) => {
    const { timesByPrice } = spending(player);
    // Only one piece of the first purchase is multiplied. With a goldNum of 60, a first purchase
    // of 3 brings 60 * (3 - 1 + 2) = 240 and a later one 180. The counter may only be raised
    // afterwards, since it decides which case applies.
    const amount = tier.goldNum * (timesByPrice[price] ? count : count - 1 + FIRST_TIME);
    timesByPrice[price] = (timesByPrice[price] ?? 0) + count;
    grant(player, [moneyAmount("Diamond", amount)], "GM_Recharge");
    player.push("Money_Recharge", { recharge: statistics(player).rechargeStat, amount });
  };
  return { price, left: Number.POSITIVE_INFINITY, deliver };
}

/** `type`: the offer's `rechargeType`. */
export function recordPayment(player: Player, yuan: number, type: number) {
  const state = spending(player);
  state.total += yuan;
  state.today += yuan;
  // Keeps the first sum that was ever paid; later payments find it set.
  state.first ||= yuan;
  increaseCounter(player, "AccRMB", yuan, type);
  const { stat, dailyStat } = statistics(player);
  for (const entry of stat) player.push("Stat_Update", entry);
  for (const entry of dailyStat) player.push("DailyStat_Update", entry);
}

export function closeDay(player: Player) {
  const state = spending(player);
  // Without a payment that day there is nothing to reset, so the client isn't told.
  if (state.today === 0) return;
  state.today = 0;
  player.push("DailyStat_Reset", { data: statistics(player).dailyStat });
}

export function statistics(player: Player) {
  const { total, today, first, timesByPrice } = spending(player);
  const tiers = Object.entries(timesByPrice).map(
    ([rmb, times]) => [rmb, { rmb: Number(rmb), times }] as const,
  );
  // The total goes out twice in different units: after 6 yuan ChargeRmbReal is 600 and ChargeRmb
  // is 6.
  return {
    stat: [
      { type: StatType.ChargeRmbReal, value: total * 100 },
      { type: StatType.FirstRmb, value: first },
      { type: StatType.ChargeRmb, value: total },
    ],
    dailyStat: [{ type: StatType.ChargeRmb, value: today }],
    rechargeStat: Object.fromEntries(tiers),
  };
}
