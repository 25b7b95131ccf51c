/*
 * Collects the gift rows of the features by activity type, variant and id; importers wait for the
 * top-level `await`.
 */
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import type { Gift } from "../giftFormat";

const gifts: Record<number, Record<number, Record<number, Gift>>> = {};

for (const gift of await rowsFromFeatures<Gift>("t_ActivityGift")) {
  const ofType = ((gifts[gift.activityType] ??= {})[gift.variant] ??= {});
  // Otherwise the later row would silently replace the earlier.
  if (ofType[gift.id])
    throw new Error(`t_ActivityGift: two rows of activity type ${gift.activityType} have the id ${gift.id}`);
  ofType[gift.id] = gift;
}

export default gifts;
