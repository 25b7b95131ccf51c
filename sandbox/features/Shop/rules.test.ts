/*
 * Buys every ware of the four shop sections as a player would, by requests, and compares what the
 * hero owns before and after.
 */
import { expect, test } from "vitest";
import { ActivityType, grant, moneyAmount } from "#rules";
import { TestWorld } from "../../servers/testWorld";

// Each ware is bought once and then twice, so cost and reward must both change by three times the
// listed amount. This also shows that `num` is respected and that a second purchase isn't refused.
test.each(["SpeedUpTickets", "MountMaterial", "FairyStone", "WarriorSpiritShop"] as const)(
  "the shop section %s delivers what it shows, at the price shown, and without a limit",
  (section) => {
    const activityType = ActivityType[section];
    const hero = new TestWorld().enter("everything");
    hero.inTransaction((player) => grant(player, [moneyAmount("Diamond", 1e6)], "Test_Panel"));
    const wares = Object.values(hero.player.row("t_ActivityGift", activityType)[1]);
    expect(wares.length).toBeGreaterThan(1);
    for (const { id, cost, reward } of wares) {
      const held = () => [...cost, ...reward].map((resource) => hero.ownedAmount(resource));
      const before = held();
      for (const num of [1, 2]) hero.request("Activity_BuyGift", { activityType, id, num });
      const changes = held().map((amount, i) => amount - before[i]);
      expect(changes).toEqual([
        ...cost.map(({ amount }) => -3 * amount),
        ...reward.map(({ amount }) => 3 * amount),
      ]);
    }
  },
);
