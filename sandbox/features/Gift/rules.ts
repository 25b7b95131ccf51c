/*
 * At login the counts of three gift activities are sent, then the surprise gifts. The day change
 * calls `restock` of `daily` and the week change that of `weekly`; `resident` has no such hook.
 * Each rise of `ChapterPassTimes` runs `offerSurprises`.
 */
import { rules } from "#rules";
import { ActivityGiftOffers } from "./ActivityGiftOffers";
import { offerSurprises, sendSurprises, surpriseOffer } from "./surpriseGifts";

const resident = new ActivityGiftOffers("ResidentGift", "Activity_BuyResidentGift", "residentGift");
const daily = new ActivityGiftOffers("DailyGift", "Activity_BuyDailyGift", "dailyGift");
const weekly = new ActivityGiftOffers("WeekGift", "Activity_BuyWeekGift", "weekGift");

export default rules({
  Login_PlayerDataFinished(player) {
    for (const offers of [resident, daily, weekly]) offers.sendCounts(player);
    sendSurprises(player);
  },
  newDay: daily.restock,
  newWeek: weekly.restock,
  counterIncreased: { ChapterPassTimes: offerSurprises },
  offers: {
    ResidentGift: resident.offer,
    DailyGift: daily.offer,
    WeekGift: weekly.offer,
    SurpriseGift: surpriseOffer,
  },
});
