/*
 * Takes one player through the purchase and the days after it, moving the world's clock instead of
 * waiting.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { forceBeginning } from "../Activity/runningEvents";
import { payFor } from "../Recharge/testing";

test("after the first purchase, the rewards of three days can be claimed once each, and not before it", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // Asks for day 3 each time, yet the first claim pays day 1: the handler only checks that the
  // number is positive.
  const claim = () => hero.request("Activity_NewFirstRecharge_GetDayReward", { day: 3 });
  hero.inTransaction((player) => forceBeginning(player, "NewFirstRecharge"));
  expect(claim).toThrow("NewFirstRecharge_NotBuy");
  expect(payFor(hero, ActivityType.NewFirstRecharge, 1)).toBe("");
  for (const { reward } of hero.player.rows("t_FristRecharge")) {
    claim();
    expect(hero.last("Agent_PostGameRewardRes")?.reward).toMatchObject(reward);
    expect(claim).toThrow("NewFirstRecharge_DataError");
    world.skip(DAY_MS);
  }
  // It is now day 4, but the limit stays at three rewards, and three are claimed.
  expect(claim).toThrow("NewFirstRecharge_DataError");
});
