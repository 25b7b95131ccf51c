/*
 * Plays through the purchase of a pack with a free slot: refused without a choice, bought up to
 * its limit, refused beyond it, and bought again a day later. Amounts owned are compared before
 * and after, with the expected values read from the same tables that the rules use.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, grant, moneyAmount, type ResourceAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";

const activityType = ActivityType.SelectBuy;

test("buying a pedlar's pack several times multiplies price and contents, with the chosen items, and it is available again each day", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
  hero.inTransaction((player) => grant(player, [moneyAmount("Diamond", 1e6)], "Test_Panel"));
  const packs = Object.values(hero.player.row("t_SelectBuy", 1));
  // Finds the pack for 100 diamonds, with one slot and a limit of 3.
  const {
    giftId: id,
    limit,
    cost,
    reward,
    libIds,
  } = packs.find((pack) => pack.cost.length > 0 && pack.limit > 1)!;
  const buy = (amount: number) => hero.request("Activity_SelectBuy_GetRewards", { activityType, id, amount });
  // Nothing has been chosen yet, so the missing choice is reported before any payment.
  expect(() => buy(1)).toThrow("SelectBuy_SelectNumNotEnough");
  // Choices count from 1, so 2 means the item at index 1 below.
  hero.request("Activity_SelectBuy_Select", { activityType, id, selectIndex: libIds.map(() => 2) });
  const chosen = libIds.map((library) => hero.player.row("t_SelectBuyItem", library).reward[1]);
  const goods = [...reward, ...chosen];
  const held = (resources: readonly ResourceAmount[]) =>
    resources.map((resource) => hero.ownedAmount(resource));
  // Costs and goods are compared separately, which only works while the pack doesn't contain what
  // it costs.
  const before = [held(cost), held(goods)];
  buy(limit);
  // Three packs at 100 take 300 diamonds.
  expect(held(cost)).toEqual(cost.map(({ amount }, i) => before[0][i] - limit * Number(amount)));
  expect(held(goods)).toEqual(goods.map(({ amount }, i) => before[1][i] + limit * Number(amount)));
  expect(() => buy(1)).toThrow("BuyGift_GiftTimesDone");
  world.skip(DAY_MS);
  // No new selection is sent: the new day resets the count but keeps the choice.
  buy(limit);
});
