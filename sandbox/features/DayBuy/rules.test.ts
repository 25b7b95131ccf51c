import { expect, test } from "vitest";
import { ActivityType, grant, type Line, money } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { forceBeginning } from "../Activity/running";

const activityType = ActivityType.SelectBuy;
const [FREE, FOR_DIAMONDS, FOR_MONEY] = [1, 2, 4];

test("a pack brings what was chosen for its places, and nothing before all are filled", () => {
  const hero = new TestWorld().enter("everything");
  const take = (id: number, amount = 1) =>
    hero.ask("Activity_SelectBuy_GetRewards", { activityType, id, amount });
  const choose = (id: number, selectIndex: number[]) =>
    hero.ask("Activity_SelectBuy_Select", { activityType, id, selectIndex });
  const pay = () =>
    hero.ask("Activity_OneSalePurchaseGift", { rechargeType: activityType, id: FOR_MONEY, amount: 1 });
  const popup = () =>
    hero.last("Agent_PostGameRewardRes")?.reward.map(({ code, amount }) => ({ code, amount }));
  const plain = (lines: readonly Line[]) => lines.map(({ code, amount }) => ({ code, amount }));
  expect(() => take(FREE)).toThrow();
  hero.act((player) => {
    forceBeginning(player, "SelectBuy");
    grant(player, [money("Coupon", 30), money("Diamond", 1000)], "Test_Panel");
  });
  take(FREE);
  expect(() => take(FREE)).toThrow("BuyGift_GiftTimesDone");

  for (const picks of [
    [1, 2],
    [1, 2, 0],
    [1, 2, 99],
    [1, 2, 3, 4],
  ])
    expect(() => choose(FOR_MONEY, picks)).toThrow("SelectBuy_SelectNumNotEnough");
  expect(pay).toThrow();
  choose(FOR_MONEY, [2, 1, 3]);
  expect(() => take(FOR_MONEY)).toThrow("ParamError");
  pay();
  const { reward, libIds } = hero.player.row("t_SelectBuy", 1)[FOR_MONEY];
  const library = hero.player.row("t_SelectBuyItem", libIds[0]).reward;
  expect(popup()).toEqual(plain([...reward, library[1], library[0], library[2]]));

  const diamonds = hero.has("Diamond");
  expect(() => take(FOR_DIAMONDS)).toThrow("SelectBuy_SelectNumNotEnough");
  choose(FOR_DIAMONDS, [1]);
  expect(() => take(FOR_DIAMONDS, 4)).toThrow("BuyGift_GiftTimesDone");
  take(FOR_DIAMONDS, 3);
  expect(Number(diamonds) - Number(hero.has("Diamond"))).toBe(300);
});
