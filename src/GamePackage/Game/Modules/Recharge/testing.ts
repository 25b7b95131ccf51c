/*
 * Shortcuts with which tests buy gifts for coupons and report won chapters, by sending the
 * requests directly instead of tapping through windows.
 */
import { type ActivityType, DynamicConfigData } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { BOSS_FIGHT_ID_OFFSET } from "../Chapter/sharedWithServer";

export async function buyWithCoupons(client: ClientDriver, rechargeType: ActivityType, ...ids: number[]) {
  for (const id of ids) {
    const { price } = await client.request("Activity_QueryGiftPrice", { rechargeType, id });
    // Covers the price just queried, so the purchase doesn't depend on the coupons already held.
    await client.give("Coupon", price);
    await client.request("Activity_OneSalePurchaseGift", { rechargeType, id, amount: 1 });
    await client.takeReward();
  }
}

/** May trigger a surprise gift. */
export async function reportChapterWin(client: ClientDriver, chapter: number) {
  await client.command("Chapters", chapter);
  // The server expects the boss fight's id, which is the chapter's `monsterFight` plus the offset.
  const fightId = DynamicConfigData.t_Chapter[chapter].monsterFight + BOSS_FIGHT_ID_OFFSET;
  await client.request("Chapter_EndChapter", { fightId, result: 1, battleTime: 60_000, startBattleTime: 0 });
}
