/*
 * Prepares the screen example of NewAccRechargeView by starting the event and then spending given
 * coupons on three gifts, in that order, so that the spending happens during the event.
 */
import { ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

async function spendCoupons(client: ClientDriver) {
  await client.command("Activity", ActivityType.NewAccRecharge, 2);
  await client.give("Coupon", 24);
  for (const id of [703, 704, 703]) {
    await client.request("Activity_OneSalePurchaseGift", {
      rechargeType: ActivityType.DailyGift,
      id,
      amount: 1,
    });
    await client.takeReward();
  }
}

export default {
  NewAccRechargeView: { player: "everything", before: spendCoupons },
} satisfies Examples;
