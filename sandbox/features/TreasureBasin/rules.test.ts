/*
 * Plays the treasure basin through requests in a test world, once on the sale server and once on
 * an ordinary one. The first test uses up the free draws and then unlocks exactly one more by
 * spending; the second measures how long an event lasts that a tester has started. Time passes
 * only through the world's `restart` and `skip`, so their order decides whether the event is
 * running.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, grant, moneyAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { forceBeginning } from "../Activity/runningEvents";
import { SALE_SERVER } from "./serverWithSale";

const activityType = ActivityType.TreasureBasin;
const { CouponShop } = ActivityType;

test("on the sale server, each draw takes its stake and pays the announced win, as often as the player has earned draws", () => {
  const world = new TestWorld();
  for (const [account, server] of [
    ["everything1", 1],
    ["everything2", SALE_SERVER],
  ] as const)
    world.enter(account, server);
  world.restart(7 * DAY_MS);
  const elsewhere = world.enter("everything1", 1);
  expect(() => elsewhere.request("Activity_TreasureBasin_Treasure", { activityType })).toThrow(
    "Active_NotStart",
  );

  const hero = world.enter("everything2", SALE_SERVER);
  const draw = () => hero.request("Activity_TreasureBasin_Treasure", { activityType });
  hero.inTransaction((player) => {
    // This other event counts spending, so it can reveal a stake that was wrongly counted as
    // spent.
    forceBeginning(player, "NewAccRecharge");
    grant(player, [moneyAmount("Coupon", 200)], "Test_Panel");
  });
  const rounds = hero.player.row("t_TreasureBasin", 1);
  for (const id of [1, 2, 3, 4]) {
    const held = Number(hero.ownedAmount("Coupon"));
    const { index = 0, addCount = 0, info } = draw();
    // Compared loosely because the product isn't exact: 50 * 1.1 gives 55.00000000000001, while
    // the paid amount is rounded.
    expect(addCount).toBeCloseTo(rounds[id].voucher * rounds[id].rate[index - 1].rate);
    expect(Number(hero.ownedAmount("Coupon"))).toBe(held - rounds[id].voucher + addCount);
    expect(info?.id).toBe(id);
  }
  const spending = hero.all("Activity_UpdateData").findLast(({ newAccRecharge }) => newAccRecharge);
  expect(spending?.newAccRecharge?.accRecharge ?? 0).toBe(0);
  // The fifth draw needs 30 yuan, and nothing has been spent yet.
  expect(draw).toThrow("ParamError");
  hero.request("Test_Cmd", {
    type: TestType.Recharge,
    value1: CouponShop,
    value2: 30,
    msg: `0_${CouponShop}_2`,
  });
  // 30 yuan just reaches the first threshold. The next draw needs 98, so it is refused again.
  draw();
  expect(draw).toThrow("ParamError");
});

test("on other servers, a treasure basin that a tester has started lasts as long as on the sale server", () => {
  const world = new TestWorld();
  const hero = world.enter("everything1");
  const isRunning = () => hero.request("Activity_TreasureBasin_Info", { activityType }).info !== undefined;
  hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
  world.skip(2 * DAY_MS);
  expect(isRunning()).toBe(true);
  world.skip(DAY_MS);
  expect(isRunning).toThrow("Active_NotStart");
});
