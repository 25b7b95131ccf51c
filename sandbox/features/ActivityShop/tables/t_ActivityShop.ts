/*
 * Gathers the wares of the features by activity type and id. A repeated id throws instead of
 * silently replacing a ware.
 */
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import type { Ware } from "../wareRows";

const shops: Record<number, Record<number, Ware>> = {};

for (const ware of await rowsFromFeatures<Ware>("t_ActivityShop")) {
  const shop = (shops[ware.activityType] ??= {});
  if (shop[ware.id])
    throw new Error(`t_ActivityShop: two rows of activity type ${ware.activityType} have the id ${ware.id}`);
  shop[ware.id] = ware;
}

export default shops;
