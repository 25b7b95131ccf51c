/*
 * Puts the player into the state in which NewAccRechargeView is shown: the event is started first,
 * so that the three purchases made with the given coupons fall within it.
 */
import { ActivityType } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

/** Some coupons have been spent since it began. */
async function during(client: Visitor) {
  await client.command("Activity", ActivityType.NewAccRecharge, 2);
  await client.give("Coupon", 24);
  for (const id of [703, 704, 703]) {
    await client.ask("Activity_OneSalePurchaseGift", { rechargeType: ActivityType.DailyGift, id, amount: 1 });
    await client.takeReward();
  }
}

export default {
  NewAccRechargeView: { player: "everything", before: during },
} satisfies Examples;
