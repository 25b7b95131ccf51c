import { rowsOf } from "../../../rows";
import type { Gift } from "../gifts";

/** By activity type, variant and id. This world knows one variant of each activity. */
const gifts: Record<number, Record<number, Record<number, Gift>>> = {};

for (const gift of await rowsOf<Gift>("t_ActivityGift")) {
  const ofType = (gifts[gift.activityType] ??= { 1: {} })[1];
  if (ofType[gift.id]) throw new Error(`two gifts of type ${gift.activityType} have the id ${gift.id}`);
  ofType[gift.id] = gift;
}

export default gifts;
