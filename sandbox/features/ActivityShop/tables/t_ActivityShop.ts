import { rowsFromFeatures } from "../../../rowsFromFeatures";
import type { Ware } from "../goods";

/** By activity type and id. Each shop's feature adds its goods. */
const shops: Record<number, Record<number, Ware>> = {};

for (const ware of await rowsFromFeatures<Ware>("t_ActivityShop")) {
  const shop = (shops[ware.activityType] ??= {});
  if (shop[ware.id]) throw new Error(`two goods of type ${ware.activityType} have the id ${ware.id}`);
  shop[ware.id] = ware;
}

export default shops;
