import { type ActivityType, rules } from "#rules";
import { Shelf } from "../Gift/shelves";

const stall = (type: keyof typeof ActivityType) => new Shelf(type, "Activity_BuyLimitGift").offer;

export default rules({
  offers: {
    SpeedUpTickets: stall("SpeedUpTickets"),
    MountMaterial: stall("MountMaterial"),
    FairyStone: stall("FairyStone"),
    WarriorSpiritShop: stall("WarriorSpiritShop"),
  },
});
