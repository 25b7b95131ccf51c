import { type ActivityType, rules } from "#rules";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";

const stall = (type: keyof typeof ActivityType) =>
  new ActivityGiftOffers(type, "Activity_BuyLimitGift").offer;

export default rules({
  offers: {
    SpeedUpTickets: stall("SpeedUpTickets"),
    MountMaterial: stall("MountMaterial"),
    FairyStone: stall("FairyStone"),
    WarriorSpiritShop: stall("WarriorSpiritShop"),
  },
});
