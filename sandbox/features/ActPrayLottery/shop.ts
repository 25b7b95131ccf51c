import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { TOKEN } from "../EventParts/drawTokens";
import { packsOf } from "../EventParts/packs";
import { eventShopGoods } from "../EventParts/shopGoods";

/** By variant of the event. */
export const sold = {
  1: {
    packs: packsOf(ActivityType.ActivityGift3, TOKEN.wish),
    wares: eventShopGoods(ActivityType.PrayShop1, "devotion", [
      "skillTickets",
      "petTickets",
      "heroPills",
      "mountFeed",
      "ore",
      "crystals",
      "oldCoins",
      "researchHaste",
    ]),
  },
  2: {
    packs: packsOf(ActivityType.ActivityGift4, TOKEN.wish),
    wares: eventShopGoods(ActivityType.PrayShop2, "devotion", [
      "skillTickets",
      "petTickets",
      "washStones",
      "feathers",
      "essence",
      "contractPoints",
      "spiritDust",
      "magicDust",
    ]),
  },
};
