/*
 * Makes the wares of four shop sections purchasable, with one offer for each section.
 */
import { type ActivityType, rules } from "#rules";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";

/**
 * The sections differ only in their type; the second argument is the same.
 */
const shopOffer = (type: keyof typeof ActivityType) =>
  new ActivityGiftOffers(type, "Activity_BuyLimitGift").offer;

export default rules({
  offers: {
    SpeedUpTickets: shopOffer("SpeedUpTickets"),
    MountMaterial: shopOffer("MountMaterial"),
    FairyStone: shopOffer("FairyStone"),
    WarriorSpiritShop: shopOffer("WarriorSpiritShop"),
  },
});
