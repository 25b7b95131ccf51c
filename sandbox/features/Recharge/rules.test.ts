/*
 * Follows purchases from the price query to the delivery, whether they are paid with money,
 * coupons, vouchers or the game's own goods. Most steps play a client's requests in a TestWorld
 * and call orderPaid directly where a payment has to arrive. The test of late packs starts a whole
 * sandbox instead, because it needs the web order, the platform's notice and a clock that it can
 * move. Expected amounts come from the balance before the purchase or from the gift tables.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  DAY_MS,
  grant,
  HOUR_MS,
  itemAmount,
  MoneyType,
  moneyAmount,
  StatType,
  TestType,
} from "#rules";
import { ManualClock } from "../../servers/ManualClock";
import { startSandbox } from "../../servers/startSandbox";
import { askWeb, GameClient, schema } from "../../servers/testClient";
import { TestWorld } from "../../servers/testWorld";
import { ITEM_CODE } from "../Bag/itemRows";
import { TOKEN_REFUND } from "../EventParts/drawTokens";
import { offerSurprises } from "../Gift/surpriseGifts";
import { orderPaid } from "./orders";
import { DIAMONDS } from "./purchases";
import { payFor, priceOf } from "./testing";

const {
  ResidentGift,
  DailyGift,
  WeekGift,
  SurpriseGift,
  Privilege,
  CouponShop,
  MountMaterial,
  CostItemRank,
} = ActivityType;
const MONTH_CARD = 2;

test("a chain of gifts is sold step by step at its own prices, and an unavailable one has the price -1", () => {
  const hero = new TestWorld().enter("oneHour");
  const before = hero.ownedAmount("Diamond");
  // Three reasons for one answer: gift 12 waits for gift 11, 9999 is no gift, and 999 is no type.
  expect([priceOf(hero, ResidentGift, 12), priceOf(hero, ResidentGift, 9999), priceOf(hero, 999, 1)]).toEqual(
    [-1, -1, -1],
  );
  // An empty text from payFor means success, so none of these may return one: gift 11 costs 6 and
  // not 1, gift 12 isn't for sale yet, and there is no pack for 7.
  expect([
    payFor(hero, ResidentGift, 11, 1),
    payFor(hero, ResidentGift, 12, 30),
    payFor(hero, 0, 0, 7),
  ]).not.toContain("");
  expect(hero.ownedAmount("Diamond")).toBe(before);

  expect(payFor(hero, ResidentGift, 11)).toBe("");
  expect(hero.last("Activity_UpdateData")?.residentGift?.[11]?.times).toBe(1);
  expect(hero.all("Stat_Update")).toContainEqual({ type: StatType.ChargeRmbReal, value: 600 });
  expect(hero.last("DailyStat_Update")).toEqual({ type: StatType.ChargeRmb, value: 6 });
  // A gift that is sold out still has an offer with a price, so the query refuses instead of
  // answering -1.
  expect(() => priceOf(hero, ResidentGift, 11)).toThrow("BuyGift_GiftTimesDone");
  expect(payFor(hero, ResidentGift, 11, 6)).not.toBe("");
  // 499 is the price abroad, in cents, that belongs to 30 yuan.
  expect(payFor(hero, ResidentGift, 12, 499)).toBe("");
  // Both gifts together cost 36 yuan, and 360 is ten diamonds for each of them.
  expect(hero.ownedAmount("Diamond")).toBe(before + 360);
});

test("offers can't be bought before they are unlocked or after their event", () => {
  const world = new TestWorld();
  const [early, later] = [world.enter("tenMinutes"), world.enter("oneHour")];
  expect([
    priceOf(early, DIAMONDS, 6),
    priceOf(early, ResidentGift, 11),
    priceOf(early, Privilege, MONTH_CARD),
  ]).toEqual([-1, -1, -1]);
  // The two refusals come from different checks: here the event has a start but offers this player
  // nothing, while the race in the next request has no start at all.
  expect(() => early.request("Activity_BuyGift", { activityType: DailyGift, id: 701 })).toThrow("ParamError");
  expect(() =>
    later.request("Activity_OneSalePurchaseGift", { rechargeType: CostItemRank, id: 2, amount: 1 }),
  ).toThrow("Active_End");
  expect([priceOf(later, WeekGift, 521), priceOf(later, SurpriseGift, 1)]).toEqual([-1, -1]);
});

// Each case fails at a later check than the one before or at another part of it: the price, the
// range of the count, the number left, and finally the payment.
test.each([
  ["a gift with a price, for nothing", DailyGift, 703, 1, "ParamError"],
  ["a negative count", MountMaterial, 4, -1, "ParamError"],
  ["more than the limit", DailyGift, 702, 3, "BuyGift_GiftTimesDone"],
  ["more than the player can pay", MountMaterial, 5, 2, "Money_NotEnough"],
])("a purchase is refused: %s", (_case, activityType, id, num, refusal) => {
  const hero = new TestWorld().enter("oneHour");
  expect(() => hero.request("Activity_BuyGift", { activityType, id, num })).toThrow(refusal);
});

test("if a paid offer no longer exists, the player gets diamonds by mail", () => {
  const hero = new TestWorld().enter("oneHour");
  // Type 999 leads to no offer and the order carries no contents, so only the refund in diamonds
  // is left: 6 yuan become 60.
  hero.inTransaction((player) =>
    orderPaid(player, { id: "1", playerId: player.id, product: "gift6", money: 6, expand: "0_999_1" }),
  );
  const before = hero.ownedAmount("Diamond");
  hero.request("Mail_OneKeyExtract", { page: 1 });
  expect(hero.ownedAmount("Diamond")).toBe(before + 60);
});

test("a pack that is paid after its event has ended is delivered by mail, without what is useless by then, but only once each time the event runs", async () => {
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, clock, commands: true });
  const client = await new GameClient(sandbox).enter("everything");
  const [player] = sandbox.game.allPlayers();
  // Taken from the table, so the test holds for whichever pack costs 6 yuan, as the product gift6
  // demands.
  const packs = Object.values(player.row("t_ActivityGift", ActivityType.Flop)[1]);
  const pack = packs.find(({ price }) => price === 6)!;
  const order = async () => {
    const { data } = await askWeb(sandbox, "mvOrder", {
      username: "everything",
      player_id: player.id,
      product_id: "gift6",
      money_num: 6,
      order_expand: `0_${ActivityType.Flop}_${pack.id}`,
    });
    return data.order_id;
  };
  // The second run has a new start, so its pack may be mailed again; that is why the same pair of
  // mails is expected twice.
  for (const _round of [1, 2]) {
    await client.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.Flop, value2: 2 });
    // Both orders are accepted because ordering reserves nothing. Their payments arrive three days
    // later, when the event is over: the first brings the contents by mail, the second only
    // diamonds.
    const ids = [await order(), await order()];
    clock.advance(3 * DAY_MS);
    await client.request("Mail_GetMail", { page: 1 }); // Begins the new day.
    for (const id of ids) await sandbox.platformPaid(id);
  }
  const { mailList } = (await client.request("Mail_GetMail", { page: 1 }))!.body;
  const mails = mailList
    .filter(({ title }: Records["PMail_Mail"]) => title?.startsWith("订单"))
    .map(({ title, gameRes }: Records["PMail_Mail"]) => [title, gameRes]);
  // Relies on the pack holding tokens first and diamonds second. The tokens are useless after the
  // event, so each is added to the diamonds at TOKEN_REFUND.
  const [token, diamonds] = pack.reward;
  // The refund was sent last but is listed first, as the mailbox returns the newest mail at the
  // top.
  const round = [
    ["订单补偿", [{ type: 2, code: MoneyType.Diamond, amount: 60 }]],
    ["订单补寄", [{ ...diamonds, amount: Number(diamonds.amount) + Number(token.amount) * TOKEN_REFUND }]],
  ];
  expect(mails).toEqual([...round, ...round]);
  await sandbox.close();
});

test("each delivery that hasn't arrived when the session ends is confirmed by one mail after the next login", () => {
  const world = new TestWorld();
  const confirmations = () => {
    const { mailList = [] } = world.enter("oneHour").request("Mail_GetMail", { page: 1 }) ?? {};
    return mailList.filter(({ title }) => title === "订单到账").length;
  };
  const hero = world.enter("oneHour");
  const pay = (id: string) =>
    hero.inTransaction((player) =>
      orderPaid(player, { id, playerId: player.id, product: "diamonds6", money: 6 }),
    );
  // Only the first delivery is acknowledged, so the restart leaves one order unseen.
  pay("1");
  hero.acknowledge();
  pay("2");
  world.restart();
  // The second login still finds one mail and not two, which shows that the list of unseen orders
  // was emptied by the first.
  expect([confirmations(), confirmations()]).toEqual([1, 1]);
});

test("a surprise gift that ends while the player is paying is still delivered, but can't be ordered any more", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: 37 });
  hero.inTransaction(offerSurprises);
  const order = { playerId: hero.player.id, product: "gift6", money: 6, expand: `0_${SurpriseGift}_1` };
  expect(priceOf(hero, SurpriseGift, 1)).toBe(6);
  world.skip(12 * HOUR_MS);
  // The offer is still known after twelve hours but is over, hence this refusal and not -1.
  expect(() => priceOf(hero, SurpriseGift, 1)).toThrow("BuyGift_GiftTimesDone");
  const pay = (id: string) => hero.inTransaction((player) => orderPaid(player, { ...order, id }));
  // Delivered all the same, because orderPaid asks only whether a piece is left.
  pay("1");
  expect(hero.last("Agent_PostGameRewardRes")?.reward).toHaveLength(3);
  // Nothing is left by now, so this payment is refunded by mail and opens no reward window.
  pay("2"); // Ordered twice in time.
  expect(hero.received).not.toContain("Agent_PostGameRewardRes");
});

test("vouchers, then silver notes, can replace money; they don't count as spending and can't buy coupons", () => {
  const hero = new TestWorld().enter("oneHour");
  const use = (rechargeType: number, id: number) =>
    hero.request("Activity_GMPurchaseGift", { rechargeType, id });
  // The amounts are chosen to leave one of each: the first gift for 6 yuan takes 6 of 7 vouchers,
  // and the second, for which one voucher is too little, takes 99 of 100 notes.
  hero.inTransaction((player) =>
    grant(
      player,
      [itemAmount(ITEM_CODE.voucher, 7), itemAmount(ITEM_CODE.silverNote, 100), moneyAmount("Coupon", 9)],
      "Test_Panel",
    ),
  );
  expect(() => use(CouponShop, 1)).toThrow("Coupon_GMCouponGiftCanNotBuy");
  use(DailyGift, 703);
  use(DailyGift, 703);
  expect([
    hero.ownedAmount(ITEM_CODE.voucher),
    hero.ownedAmount(ITEM_CODE.silverNote),
    hero.all("Stat_Update"),
  ]).toEqual([1, 1, []]);
  // One voucher and one note are left, and neither covers this gift.
  expect(() => use(DailyGift, 704)).toThrow("ItemNotEnough");
  expect(() =>
    hero.request("Activity_OneSalePurchaseGift", { rechargeType: DailyGift, id: 704, amount: 2 }),
  ).toThrow("Money_NotEnough");
});
