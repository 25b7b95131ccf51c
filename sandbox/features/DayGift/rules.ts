/*
 * Connects a single `ActivityGiftOffers` object to login, the new day and purchases.
 */
import { rules } from "#rules";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";

const packs = new ActivityGiftOffers("DayGift", "Activity_BuyDailyGift", "dailyGift");

export default rules({
  Login_PlayerDataFinished: packs.sendCounts,
  newDay: packs.restock,
  offers: { DayGift: packs.offer },
});
