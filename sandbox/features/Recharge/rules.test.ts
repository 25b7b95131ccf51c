import { expect, test } from "vitest";
import {
  ActivityType,
  attribute,
  DAY,
  grant,
  HOUR,
  item,
  MINUTE,
  measure,
  money,
  StatType,
  TestType,
} from "#rules";
import { TestWorld, type Visitor } from "../../servers/testWorld";
import { GENERAL, SOURCE } from "../Bag/items";
import { limitedGifts } from "../Gift/limited";
import { orderPaid } from "./orders";

const { ResidentGift, DailyGift, WeekGift, SurpriseGift, Privilege, WishGift, CouponShop, MountMaterial } =
  ActivityType;
const [MONTH, LIFE, LIFE2, LIFE3] = [2, 3, 302, 303];

const priceOf = (hero: Visitor, rechargeType: number, id: number) =>
  hero.ask("Activity_QueryGiftPrice", { rechargeType, id }).price;

/** As a build without a platform pays; the answer is why it was refused, if it was. */
function payFor(hero: Visitor, type: number, id: number, sum = priceOf(hero, type, id)) {
  return hero.ask("Test_Cmd", { type: TestType.Recharge, value1: type, value2: sum, msg: `0_${type}_${id}` })
    .msg;
}

test("a chain is sold step by step, at its own prices only, and a sold-out gift fails the price check", () => {
  const hero = new TestWorld().enter("oneHour");
  const before = hero.has("Diamond");
  expect([priceOf(hero, ResidentGift, 12), priceOf(hero, ResidentGift, 9999), priceOf(hero, 999, 1)]).toEqual(
    [-1, -1, -1],
  );
  expect([
    payFor(hero, ResidentGift, 11, 1),
    payFor(hero, ResidentGift, 12, 30),
    payFor(hero, 0, 0, 7),
  ]).not.toContain("");
  expect(hero.has("Diamond")).toBe(before);

  expect(payFor(hero, ResidentGift, 11)).toBe("");
  expect(hero.last("Activity_UpdateData")?.residentGift?.[11]?.times).toBe(1);
  expect(hero.all("Stat_Update")).toContainEqual({ type: StatType.ChargeRmbReal, value: 600 });
  expect(hero.last("DailyStat_Update")).toEqual({ type: StatType.ChargeRmb, value: 6 });
  expect(() => priceOf(hero, ResidentGift, 11)).toThrow("BuyGift_GiftTimesDone");
  expect(payFor(hero, ResidentGift, 11, 6)).not.toBe("");
  expect(payFor(hero, ResidentGift, 12, 499)).toBe("");
  expect(hero.has("Diamond")).toBe(before + 360);
});

test("nothing is sold before its time", () => {
  const world = new TestWorld();
  const [early, later] = [world.enter("tenMinutes"), world.enter("oneHour")];
  expect([priceOf(early, ResidentGift, 11), priceOf(early, Privilege, MONTH)]).toEqual([-1, -1]);
  expect(() => early.ask("Activity_BuyGift", { activityType: DailyGift, id: 701 })).toThrow("ParamError");
  expect([priceOf(later, WeekGift, 521), priceOf(later, SurpriseGift, 1)]).toEqual([-1, -1]);
});

test.each([
  ["a gift with a price, for nothing", DailyGift, 703, 1, "ParamError"],
  ["a negative count", MountMaterial, 4, -1, "ParamError"],
  ["more than the limit", DailyGift, 702, 3, "BuyGift_GiftTimesDone"],
  ["more than the player can pay", MountMaterial, 5, 2, "Money_NotEnough"],
])("the till refuses %s", (_case, activityType, id, num, refusal) => {
  const hero = new TestWorld().enter("oneHour");
  expect(() => hero.ask("Activity_BuyGift", { activityType, id, num })).toThrow(refusal);
});

test("an order whose offer has gone from the game since is made good by mail", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.act((player) =>
    orderPaid(player, { id: "1", playerId: player.id, product: "gift6", money: 6, expand: "0_999_1" }),
  );
  const before = hero.has("Diamond");
  hero.ask("Mail_OneKeyExtract", { page: 1 });
  expect(hero.has("Diamond")).toBe(before + 60);
});

test("the day's gifts come back at midnight, the week's on Monday", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const daily = () => hero.ask("Activity_BuyGift", { activityType: DailyGift, id: 701 });
  const weekly = () => hero.ask("Activity_BuyGift", { activityType: WeekGift, id: 501 });
  for (const take of [daily, weekly]) take();
  expect(daily).toThrow("BuyGift_GiftTimesDone");
  world.skip(DAY);
  daily();
  expect(weekly).toThrow("BuyGift_GiftTimesDone");
  world.skip(4 * DAY);
  weekly();
});

test("vouchers, then silver notes, stand in for money; they count as no recharge and buy no coupons", () => {
  const hero = new TestWorld().enter("oneHour");
  const use = (rechargeType: number, id: number) => hero.ask("Activity_GMPurchaseGift", { rechargeType, id });
  hero.act((player) =>
    grant(
      player,
      [item(GENERAL.voucher, 7), item(GENERAL.silverNote, 100), money("Coupon", 9)],
      "Test_Panel",
    ),
  );
  expect(() => use(CouponShop, 1)).toThrow("Coupon_GMCouponGiftCanNotBuy");
  use(DailyGift, 703);
  use(DailyGift, 703);
  expect([hero.has(GENERAL.voucher), hero.has(GENERAL.silverNote), hero.all("Stat_Update")]).toEqual([
    1,
    1,
    [],
  ]);
  expect(() => use(DailyGift, 704)).toThrow("ItemNotEnough");
  expect(() =>
    hero.ask("Activity_OneSalePurchaseGift", { rechargeType: DailyGift, id: 704, amount: 2 }),
  ).toThrow("Money_NotEnough");
});

test("a card pays once a day and works until it ends, also while the player is away", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const claim = () => hero.ask("Activity_Privilege_GetDayReward", { id: MONTH });
  expect(claim).toThrow("Privilege_NotBuy");
  payFor(hero, Privilege, MONTH);
  claim();
  expect(claim).toThrow("Privilege_DailyRewardHadGot");
  world.skip(30 * DAY - MINUTE);
  claim();
  expect(hero.act((player) => measure(player, "CopyNumOne"))).toBe(1);
  world.restart(HOUR);
  const again = world.enter("oneHour");
  expect([again.act((player) => measure(player, "CopyNumOne")), priceOf(again, Privilege, MONTH)]).toEqual([
    0, 30,
  ]);
});

test("a grade replaces the one before it, and pays no second reward on that day", () => {
  const hero = new TestWorld().enter("oneHour");
  payFor(hero, Privilege, LIFE);
  hero.ask("Activity_Privilege_GetBatchDayReward", {});
  expect(priceOf(hero, Privilege, LIFE3)).toBe(-1);
  payFor(hero, Privilege, LIFE2);
  expect(hero.act((player) => measure(player, "QuickFight"))).toBe(2);
  expect(() => priceOf(hero, Privilege, LIFE)).toThrow("BuyGift_GiftTimesDone");
  expect(() => hero.ask("Activity_Privilege_GetBatchDayReward", {})).toThrow("Common_NotReward");
});

test("a blessing counts while it burns and grows with use; the gift keeps all three alight", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const gold = () => hero.act((player) => Number(attribute(player, "goldAdd")));
  const before = gold();
  hero.ask("Wish_GetWish", { type: 1 });
  expect(() => hero.ask("Wish_GetWish", { type: 1 })).toThrow("Wish_WishOnGoing");
  expect(gold()).toBe(before + 2000);
  world.skip(31 * MINUTE);
  expect(hero.heard).toContain("Role_UpdateAttr");
  expect(gold()).toBe(before);
  expect(hero.ask("Wish_GetWish", { type: 1 }).info).toMatchObject({ level: 2, exp: 0 });
  payFor(hero, WishGift, 1);
  world.skip(40 * DAY);
  expect(gold()).toBeGreaterThanOrEqual(before + 2200);
});

test("what sends the player to the limited gifts can be had there without money", () => {
  const { player } = new TestWorld().enter("everything");
  const things = player.rows("t_item").filter(({ source }) => source?.includes(SOURCE.gifts));
  const withoutMoney = limitedGifts.filter(({ price }) => price === 0).flatMap(({ reward }) => reward);
  expect(things.length).toBeGreaterThan(0);
  expect(things.filter(({ code }) => !withoutMoney.some((line) => line.code === code))).toEqual([]);
});
