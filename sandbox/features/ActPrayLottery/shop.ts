/** What is sold beside the wishing trees. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, coupons, goods, prizes } from "../../catalogue";
import { packsOf } from "../EventParts/packs";
import { TOKEN } from "../EventParts/tokens";
import { from, gift } from "../Gift/gifts";

type Material = Parameters<typeof prizes>[0] & keyof typeof goods;

/** Ordinary prizes in one purchase, and its price. */
const BUNDLE = { prizes: 4, price: 70, limit: 3 };
const COUPON = { price: 200, limit: 2 };

const waresOf = (type: ActivityType, materials: Material[]) => [
  ...materials.map((material, i) =>
    gift(type, i + 1, goods[material].name, 0, [prizes(material, BUNDLE.prizes)], {
      ...from(opensAt.festivals),
      cost: [amountOf("devotion", BUNDLE.price)],
      limit: BUNDLE.limit,
    }),
  ),
  gift(type, materials.length + 1, "金券", 0, [coupons(1)], {
    ...from(opensAt.festivals),
    cost: [amountOf("devotion", COUPON.price)],
    limit: COUPON.limit,
  }),
];

/** By the variant of the tree. */
export const sold = {
  1: {
    packs: packsOf(ActivityType.ActivityGift3, TOKEN.wish),
    wares: waresOf(ActivityType.PrayShop1, [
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
    wares: waresOf(ActivityType.PrayShop2, [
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
