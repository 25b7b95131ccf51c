/*
 * Builds one coupon pack for each recharge tier, rewarding as many coupons as the tier's price,
 * and files the packs by id under the shop's activity type.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { coupons } from "../../../currenciesAndMaterials";
import { byId } from "../../../table";
import { TIERS } from "../prices";

const NAMES = ["几张", "一沓", "一封", "一匣", "一箱", "满柜"];

const packs = TIERS.map((price, i) => ({
  id: i + 1,
  activityType: ActivityType.CouponShop,
  price,
  name: `${NAMES[i]}金券`,
  showName1: `金券${price}`,
  bgIcon: `coupons${i + 1}`,
  reward: [coupons(price)],
  sort: i + 1,
}));

/** `1`: the shop's variant. */
export default { [ActivityType.CouponShop]: { 1: byId(packs) } };
