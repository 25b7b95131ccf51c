/*
 * Plays the spending event through requests in a test world and checks totals, refusals and the
 * mail that follows. Each test starts the event with `forceBeginning`, claims some or all of the
 * reached tiers, restarts the world a week later and looks for the event's title in the first page
 * of mail.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, grant, increaseCounter, itemAmount, moneyAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { forceBeginning } from "../Activity/runningEvents";
import { ITEM_CODE } from "../Bag/itemRows";

test("vouchers and coupons count as money spent once, and unclaimed rewards for spending come by mail", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // Reads the latest pushed update that carries this event's data, so the checks see what the
  // client was sent.
  const state = () =>
    hero.all("Activity_UpdateData").findLast(({ newAccRecharge }) => newAccRecharge)?.newAccRecharge;
  const offer = { rechargeType: ActivityType.DailyGift, id: 703 };
  const claim = (id: number) => hero.request("Activity_NewAccRecharge_GetAccRewards", { id });
  hero.inTransaction((player) => {
    forceBeginning(player, "NewAccRecharge");
    grant(player, [moneyAmount("Coupon", 6), itemAmount(ITEM_CODE.voucher, 6)], "Test_Panel");
  });
  // Buying coupons doesn't count as spending; using them does.
  hero.request("Test_Cmd", {
    type: TestType.Recharge,
    value1: ActivityType.CouponShop,
    value2: 6,
    msg: `0_${ActivityType.CouponShop}_1`,
  });
  // The coupon purchase left the total at 0, below the first tier's 6.
  expect(() => claim(1)).toThrow("Record_NoReward");
  hero.request("Activity_OneSalePurchaseGift", { ...offer, amount: 1 });
  expect(state()).toMatchObject({ accRecharge: 6, rechargeDays: 1 });
  claim(1);
  expect(() => claim(1)).toThrow("Record_RewardGot");
  world.skip(DAY_MS);
  hero.request("Activity_GMPurchaseGift", offer);
  hero.inTransaction((player) => increaseCounter(player, "AccRMB", 1));
  // The total is 6 from the first day, 6 from the second purchase and 1 from the counter. The last
  // two share a day, so the days rise only to 2.
  expect(state()).toMatchObject({ accRecharge: 13, rechargeDays: 2, accRewardIds: [1] });

  // Two days are reached and unclaimed here, so there is something to mail.
  world.restart(7 * DAY_MS);
  const mails = world.enter("everything").request("Mail_GetMail", { page: 1 });
  expect(JSON.stringify(mails)).toContain("累充返礼");
});

test("claimed rewards for spending aren't mailed again", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  hero.inTransaction((player) => forceBeginning(player, "NewAccRecharge"));
  // One payment of 6 reaches the first tier of both kinds and no other, so two claims leave
  // nothing over.
  hero.inTransaction((player) => increaseCounter(player, "AccRMB", 6));
  hero.request("Activity_NewAccRecharge_GetAccRewards", { id: 1 });
  hero.request("Activity_NewAccRecharge_GetDayRewards", { id: 1 });
  world.restart(7 * DAY_MS);
  const mails = world.enter("everything").request("Mail_GetMail", { page: 1 });
  expect(JSON.stringify(mails)).not.toContain("累充返礼");
});
