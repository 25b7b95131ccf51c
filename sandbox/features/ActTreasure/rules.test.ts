/*
 * Checks the treasure hunt through the same requests that a client sends: what draws cost, that
 * rewards for their number are paid once, and that draws stop with the event. `hunter` gives each
 * test a new world with the first hunt running and a known number of tokens.
 */
import { expect, test } from "vitest";
import { ActivityType, grant, itemAmount, mergeAmounts, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";

const activityType = ActivityType.Dunhuang;

function hunter(tokens: number) {
  const hero = new TestWorld().enter("everything");
  hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
  const token = hero.player.row("t_DunhuangConst", 1).itemId;
  // Taken before the grant, so that `tokensLeft` leaves out tokens the hero already had.
  const before = hero.ownedAmount(token);
  hero.inTransaction((player) => grant(player, [itemAmount(token, tokens)], "Test_Panel"));
  return { hero, tokensLeft: () => hero.ownedAmount(token) - before };
}

test("each draw in the treasure hunt costs one token and gives one prize", () => {
  const { hero, tokensLeft } = hunter(11);
  const draw = (isTen: boolean) => hero.request("Activity_Dunhuang_ChooseReward", { activityType, isTen });
  // The properties are evaluated in order, so the tokens are counted after the draw.
  expect({ prizes: draw(true).rewards.length, tokens: tokensLeft() }).toEqual({ prizes: 10, tokens: 1 });
  expect({ prizes: draw(false).rewards.length, tokens: tokensLeft() }).toEqual({ prizes: 1, tokens: 0 });
});

test("rewards for the number of draws in the treasure hunt are paid once", () => {
  const { hero } = hunter(100);
  const claim = () => hero.request("Activity_Dunhuang_GetTimesReward", { activityType });
  expect(claim).toThrow("Dunhuang_NotReward");
  // Ten times ten draws use up all 100 tokens and make every stage up to 100 due.
  for (let draws = 0; draws < 100; draws += 10)
    hero.request("Activity_Dunhuang_ChooseReward", { activityType, isTen: true });
  const due = Object.values(hero.player.row("t_DunhuangTimesReward", 1)).filter(({ time }) => time <= 100);
  // Several stages can give the same item, so the amounts are added up before one item is
  // compared.
  const [thing] = mergeAmounts(due.flatMap(({ reward }) => reward));
  const before = hero.ownedAmount(thing);
  claim();
  expect(hero.ownedAmount(thing) - before).toBe(Number(thing.amount));
  expect(claim).toThrow("Dunhuang_NotReward");
});

test("when the treasure hunt has ended there are no more draws", () => {
  const { hero, tokensLeft } = hunter(1);
  hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 3 });
  // Counted after the end of the event, which may itself take leftover tokens. Only the refused
  // draw lies between the two counts.
  const before = tokensLeft();
  expect(() => hero.request("Activity_Dunhuang_ChooseReward", { activityType })).toThrow("Dunhuang_NotStart");
  expect(tokensLeft()).toBe(before);
});
