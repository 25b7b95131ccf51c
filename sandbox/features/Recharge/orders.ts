/** Purchases through a platform. */
import { randomInt } from "node:crypto";
import { ActivityType, moneyAmount, type Player, Refusal, storedState } from "#rules";
import { settings } from "../../../src/settings";
import { ownPlayer } from "../../servers/backend/login";
import { saveSubmission } from "../../servers/backend/saveSubmission";
import { refuseWeb, type WebAction, WebCode } from "../../servers/backend/webAction";
import type { Order } from "../../servers/stateFormat";
import { eventStart, withoutUseless } from "../Activity/runningEvents";
import { sendMail } from "../Email/rules";
import { CENTS, DIAMONDS_PER_YUAN, PRICES, TIERS } from "./prices";
import { DIAMONDS, offerInOrder, offerOf, recordPayment, requirePaidOffer } from "./purchases";

enum Kind {
  Diamonds = 1,
  Gift = 2,
}

/**
 * A diamond pack and a gift can cost the same, so the id names the kind as well: 6 yuan is either
 * diamonds6 or gift6.
 */
const products = [
  ...TIERS.map((price) => ({ productId: `diamonds${price}`, type: Kind.Diamonds, price })),
  ...PRICES.map((price) => ({ productId: `gift${price}`, type: Kind.Gift, price })),
];

/**
 * `unseen`: deliveries that haven't arrived at the client. `late`: offers that were delivered after their event; each
 * only once per run of the event, whose own limits are forgotten by then.
 */
const orders = storedState("Recharge.orders", () => ({
  delivered: [] as string[],
  unseen: [] as string[],
  late: [] as string[],
}));

/**
 * For an overseas platform the money is the price in dollars, so 6 yuan becomes 99 / 100 = 0.99;
 * elsewhere it stays 6. The price itself remains in yuan, and later checks compare that one.
 */
function chargeList(platform: string) {
  const isAbroad = settings.overseasAgents.includes(platform);
  return products.map((product) => ({
    ...product,
    money: isAbroad ? CENTS[product.price] / 100 : product.price,
    gold: product.type === Kind.Diamonds ? product.price * DIAMONDS_PER_YUAN : 0,
  }));
}

export const web: Record<string, WebAction> = {
  get_gold_tag: ({ platform = "" }) => ({ data: chargeList(platform) }),

  async mvOrder(params, context) {
    const { store, clock, world } = context;
    const { platform = "", product_id, money_num, order_expand: expand = "" } = params;
    const player = world.player(ownPlayer({ ...params, playerId: params.player_id }, store).id);
    const product = chargeList(platform).find(({ productId }) => productId === product_id);
    // Falsy as soon as the player or product is unknown, the sum differs from the platform's
    // price, or the offer can't be had; the client gets the same answer for all of these.
    const offer =
      player && product && product.money === Number(money_num) && orderedOffer(player, expand, product);
    if (!offer) return refuseWeb(WebCode.BadParameter, "商品不存在或已售罄");
    const id = `${clock.now()}${randomInt(1e6)}`;
    const { productId, money } = product;
    const [type] = offerInOrder(expand, product.price);
    // Contents and event start are written down now because the payment may arrive after the
    // event, when the offer can no longer be looked up.
    const order = {
      id,
      playerId: player.id,
      product: productId,
      money,
      expand,
      contents: offer.contents,
      eventStart: eventStart(player, ActivityType[type] as keyof typeof ActivityType),
    };
    await saveSubmission("orders", order, context);
    return { data: { order_id: id } };
  },
};

/**
 * Only checks the offer and delivers nothing, so several orders for the last piece can be open at
 * once; orderPaid sorts that out. The product must cost what the offer costs, or a gift6 could
 * order a pack for 30.
 */
function orderedOffer(player: Player, expand: string, product: (typeof products)[number]) {
  const [type, id] = offerInOrder(expand, product.price);
  if ((type === DIAMONDS) !== (product.type === Kind.Diamonds)) return undefined;
  try {
    const offer = player.inTransaction(() => requirePaidOffer(player, type, id));
    return offer.price === product.price ? offer : undefined;
  } catch (error) {
    // A refusal by the game rules means "not for sale"; other errors are passed on.
    if (error instanceof Refusal) return undefined;
    throw error;
  }
}

/**
 * Ends in one of three ways: the offer is delivered directly, its noted contents go out by mail,
 * or the price is turned into diamonds and mailed.
 */
export function orderPaid(player: Player, { id, product, expand = "", contents, eventStart }: Order) {
  const { delivered, unseen, late } = orders(player);
  const price = products.find(({ productId }) => productId === product)?.price;
  // A repeated notice of the same order stops here, so it neither delivers nor counts as spending
  // twice.
  if (!price || delivered.includes(id)) return;
  delivered.push(id);
  const [type, gift] = offerInOrder(expand, price);
  // Comes before the offer is looked up, so the money counts as spent in all three outcomes.
  recordPayment(player, price, type);
  const offer = offerOf(player, type, gift);
  // The event's start is part of the key, so the same gift may be mailed again in the next run.
  const pack = `${type}_${gift}_${eventStart}`;
  if (!offer && contents && !late.includes(pack)) {
    late.push(pack);
    return sendMail(player, {
      title: "订单补寄",
      content: "付款到账时，活动已经结束，礼包中的物品随信奉上，用不上的已折成元宝。",
      reward: withoutUseless(contents),
    });
  }
  // Looks at what is left but not at isOver, so an offer that ran out of time during the payment
  // is still delivered. Otherwise 6 yuan come back as 60 diamonds.
  if (!offer || offer.left <= 0)
    return sendMail(player, {
      title: "订单补偿",
      content: "付款到账时，这份礼包已经售罄或下架，货款已折成元宝，随信奉上。",
      reward: [moneyAmount("Diamond", price * DIAMONDS_PER_YUAN)],
    });
  offer.deliver(1);
  unseen.push(id);
  // The state is read again here because filter puts a new array in its place, and the list held
  // from before may be out of date.
  player.whenReceived(() => {
    const state = orders(player);
    state.unseen = state.unseen.filter((other) => other !== id);
  });
}

/** At login: by mail, because the player has missed the reward windows. */
export function confirmUnseenOrders(player: Player) {
  // splice(0) empties the list while handing over its entries: one mail for each order, and none
  // of them again at the next login.
  for (const _order of orders(player).unseen.splice(0))
    sendMail(player, { title: "订单到账", content: "有一笔订单付了款，所购之物已全部送到。" });
}
