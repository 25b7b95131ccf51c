import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { TIERS } from "../prices";

const NAMES = ["几张", "一沓", "一封", "一匣", "一箱", "满柜"];

/** A coupon is worth a yuan. */
const packs = TIERS.map((price, i) => ({
  id: i + 1,
  activityType: ActivityType.CouponShop,
  price,
  name: `${NAMES[i]}金券`,
  showName1: `金券${price}`,
  bgIcon: `coupons${i + 1}`,
  reward: [{ type: GameResType.Money, code: MoneyType.Coupon, amount: price }],
  sort: i + 1,
}));

/** By activity type, variant and id. */
export default { [ActivityType.CouponShop]: { 1: Object.fromEntries(packs.map((pack) => [pack.id, pack])) } };
