import { rules } from "#rules";
import { Shelf } from "../Gift/shelves";

const packs = new Shelf("DayGift", "Activity_BuyDailyGift", "dailyGift");

export default rules({
  Login_PlayerDataFinished: packs.tell,
  newDay: packs.restock,
  offers: { DayGift: packs.offer },
});
