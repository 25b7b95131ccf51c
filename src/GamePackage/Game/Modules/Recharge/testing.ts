import { ActivityType, ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

/** Gets the player offers past all screens, paid with coupons that are given for it. */
export async function acquire(client: Visitor, rechargeType: ActivityType, ...ids: number[]) {
  for (const id of ids) {
    const { price } = await client.ask("Activity_QueryGiftPrice", { rechargeType, id });
    await client.give("Coupon", price);
    await client.ask("Activity_OneSalePurchaseGift", { rechargeType, id, amount: 1 });
    await takeReward(client);
  }
}

/** Waits for the popup that shows what was bought, and closes it. */
export async function takeReward(client: Visitor) {
  await client.screen("AwardShowView");
  await client.close("AwardShowView");
  await client.pass(0.5);
}

/** The cards that the player lacks of these, so that examples can share a player. */
export function own(client: Visitor, ...grades: number[]) {
  const lacking = grades.filter((id) => ModelManager.PrivilegeModel.getCurId(id) < id || !ModelManager.PrivilegeModel.hasBuy(id));
  return acquire(client, ActivityType.Privilege, ...lacking);
}
