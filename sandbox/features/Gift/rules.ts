import { rules } from "#rules";
import { Shelf } from "./shelves";
import { offerSurprises, surpriseOffer, tellSurprises } from "./surprises";

const resident = new Shelf("ResidentGift", "Activity_BuyResidentGift", "residentGift");
const daily = new Shelf("DailyGift", "Activity_BuyDailyGift", "dailyGift");
const weekly = new Shelf("WeekGift", "Activity_BuyWeekGift", "weekGift");

export default rules({
  Login_PlayerDataFinished(player) {
    for (const shelf of [resident, daily, weekly]) shelf.tell(player);
    tellSurprises(player);
  },
  newDay: daily.restock,
  newWeek: weekly.restock,
  deeds: { ChapterPassTimes: offerSurprises },
  offers: {
    ResidentGift: resident.offer,
    DailyGift: daily.offer,
    WeekGift: weekly.offer,
    SurpriseGift: surpriseOffer,
  },
});
