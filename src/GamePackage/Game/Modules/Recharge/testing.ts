import { type ActivityType, DynamicConfigData } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { BOSS_FIGHT } from "../Chapter/agreed";

/** Gets the player offers past all screens, paid with coupons that are given for it. */
export async function acquire(client: Visitor, rechargeType: ActivityType, ...ids: number[]) {
  for (const id of ids) {
    const { price } = await client.ask("Activity_QueryGiftPrice", { rechargeType, id });
    await client.give("Coupon", price);
    await client.ask("Activity_OneSalePurchaseGift", { rechargeType, id, amount: 1 });
    await client.takeReward();
  }
}

/** Reports a chapter's boss as beaten, which may bring a surprise. */
export async function winChapter(client: Visitor, chapter: number) {
  await client.command("Chapters", chapter);
  const fightId = DynamicConfigData.t_Chapter[chapter].monsterFight + BOSS_FIGHT;
  await client.ask("Chapter_EndChapter", { fightId, result: 1, battleTime: 60_000, startBattleTime: 0 });
}
