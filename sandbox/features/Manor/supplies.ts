/** Seeds, manure and tea: free refills, videos and the herb shop. */
import {
  grant,
  itemAmount,
  MINUTE_MS,
  multiplyAmounts,
  type Offer,
  onlineJob,
  ownedAmount,
  type Player,
  refuse,
  SECOND_MS,
  showReward,
  storedState,
} from "#rules";
import { risingPrice } from "../../../src/GamePackage/Game/Modules/Manor/risingPrice";
import { sendActivityData } from "../Activity/runningEvents";
import { Building, EffectKind, MANURE, PLANTS, REFILL, START_ITEMS, TEA } from "./gardenBalance";
import { effectOf, manorState } from "./manorState";

const COMMON_SEED = PLANTS[0].seed;

/** When the next free manure arrives, in ms since 1970; 0 if none is due. */
const manureTimer = storedState("Manor.manure", () => ({ next: 0 }));
/** In the herb shop today, by the ware's id. */
const purchases = storedState("Manor.shop", (): Record<number, Records["GiftCount"]> => ({}));

const heldOf = (player: Player, code: number) => Number(ownedAmount(player, itemAmount(code)));
/**
 * Zero or negative if the player holds as much as the wheel allows or more, so callers must check
 * the sign.
 */
const missingManure = (player: Player) =>
  effectOf(player, Building.Wheel, EffectKind.Number) - heldOf(player, MANURE.common);

/** Call this before granting manure, because the client redraws its countdown when the amount changes. */
function setNext(player: Player, next: number) {
  // Must be stored before the push below, which reads the time from here.
  manureTimer(player).next = next;
  if (next) refill.plan(player, next);
  else refill.cancel(player);
  sendManureTimer(player);
}

/**
 * Rounds up to whole seconds, so that the countdown never ends before the manure is due. A `next`
 * of 0 stays 0.
 */
export const sendManureTimer = (player: Player) =>
  player.push("DrugManor_RefreshItemSec", { itemSec: Math.ceil(manureTimer(player).next / SECOND_MS) });

/**
 * Makes up for all pauses that have passed since the timer was due. If `next` was 2.5 pauses ago,
 * `due` is 3, and the new time is `next + 3 * pause`, half a pause from now, so no waiting time is
 * lost. If only 2 are missing, 2 are granted and the timer stops.
 */
export function grantDueManure(player: Player) {
  const { next } = manureTimer(player);
  if (next === 0) return startManureTimer(player);
  if (next > player.now()) return;
  const pause = REFILL.minutes * MINUTE_MS;
  const due = 1 + Math.floor((player.now() - next) / pause);
  const count = Math.max(0, Math.min(due, missingManure(player)));
  // Still compares with the amount before the grant: if the limit is reached by this grant, the
  // timer is set to 0.
  setNext(player, count < missingManure(player) ? next + due * pause : 0);
  if (count > 0) grant(player, [itemAmount(MANURE.common, count)], "DrugManor_RefreshManureItem");
}
/**
 * Each run plans the next one through `setNext`, until nothing is missing.
 */
const refill = onlineJob("Manor.manure", grantDueManure);

export function startManureTimer(player: Player) {
  // A running timer is left alone, so repeated calls don't postpone the next manure.
  if (manureTimer(player).next === 0 && missingManure(player) > 0)
    setNext(player, player.now() + REFILL.minutes * MINUTE_MS);
}

export const grantStartItems = (player: Player) =>
  grant(
    player,
    [
      itemAmount(COMMON_SEED, START_ITEMS.seeds),
      itemAmount(MANURE.common, START_ITEMS.manure),
      itemAmount(TEA, START_ITEMS.tea),
    ],
    "DrugManor_InitItem",
  );

export function refillSeeds(player: Player) {
  // Only tops up to the limit; a larger stock is kept, as `missing` is then negative.
  const missing = REFILL.seeds - heldOf(player, COMMON_SEED);
  if (missing > 0) grant(player, [itemAmount(COMMON_SEED, missing)], "DrugManor_RefreshSeedItem");
}

/**
 * `type` 1 earns seeds and 2 manure; others are refused before anything is counted.
 */
export function earnByVideo(player: Player, type: number) {
  const { dailyAd, original, manureOriginal, add, watch, max } = player.row("t_ManorConst", 0);
  const { videos } = manorState(player);
  const isForSeeds = type === 1;
  if (!isForSeeds && type !== 2) refuse("ParamError");
  const [today, all] = isForSeeds ? (["seeds", "allSeeds"] as const) : (["manure", "allManure"] as const);
  if (videos[today] >= dailyAd) refuse("DrugManor_AdTimesDone");
  const first = isForSeeds ? original : manureOriginal;
  // The reward grows by `add` after every `watch` videos, up to `max`. With `first` 5, `add` 2 and
  // `watch` 3, a player who has seen 7 videos gets 5 + 2 * 2 = 9. The current video isn't counted
  // yet, because the counters rise afterwards.
  const amount = Math.min(max, first + Math.floor(videos[all] / watch) * add);
  videos[today]++;
  videos[all]++;
  grant(player, [itemAmount(isForSeeds ? COMMON_SEED : MANURE.common, amount)], "DrugManor_GetAdReward");
}

// Herb shop

export const boughtOf = (player: Player) => purchases(player);

export function forgetPurchases(player: Player) {
  // Empties the stored record itself rather than replacing it; the keys come as strings and are
  // turned back into numbers.
  for (const id of Object.keys(purchases(player))) delete purchases(player)[+id];
}

/**
 * Undefined if either table lacks the ware. `bought` is read when the offer is made and `deliver`
 * adds to that value, so make a new offer for each purchase.
 */
export function shopOffer(player: Player, id: number): Offer | undefined {
  const goods = player.row("t_ActivityShop", 27);
  const stages = player.row("t_ActivityShopExt", 27)[id];
  if (!stages || !goods[id]) return undefined;
  const bought = purchases(player)[id]?.times ?? 0;
  const prices = stages.map(({ price: [{ amount }] }) => amount);
  return {
    price: 0,
    // The total takes its item from the first stage, so all stages of a ware must be priced in the
    // same item.
    cost: (count) => [{ ...stages[0].price[0], amount: risingPrice(prices, bought, count) }],
    left: Number.POSITIVE_INFINITY,
    deliver(count) {
      purchases(player)[id] = { id, times: bought + count };
      showReward(player, grant(player, multiplyAmounts(goods[id].reward, count), "DrugManorShop_Exchange"));
      sendActivityData(player, "DrugManorShop");
    },
  };
}
