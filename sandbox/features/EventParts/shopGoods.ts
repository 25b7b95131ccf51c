import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, coupons, type EventPrizeGood, eventPrizes, goods } from "../../currenciesAndMaterials";
import { gift, openFromChapter } from "../Gift/giftFormat";

/**
 * Packs of materials. `devotion`, `fortune`: how many ordinary event prizes a pack contains if it is sold for this
 * currency. Festivals use `fortune`.
 */
const BUNDLE = { price: 70, limit: 3, devotion: 4, fortune: 2 };
/** `devotion`, `fortune`: purchase limits. */
const COUPON = { price: 200, devotion: 2, fortune: 1 };

export const eventShopGoods = (
  type: ActivityType,
  money: "devotion" | "fortune",
  materials: EventPrizeGood[],
) => [
  ...materials.map((material, i) =>
    gift(type, i + 1, goods[material].name, 0, [eventPrizes(material, BUNDLE[money])], {
      ...openFromChapter(opensAt.festivals),
      cost: [amountOf(money, BUNDLE.price)],
      limit: BUNDLE.limit,
    }),
  ),
  gift(type, materials.length + 1, "金券", 0, [coupons(1)], {
    ...openFromChapter(opensAt.festivals),
    cost: [amountOf(money, COUPON.price)],
    limit: COUPON[money],
  }),
];
