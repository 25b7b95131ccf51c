import { BagType, type ItemBase } from "#game";

/** The bags whose tabs carry a red dot. */
export const redKeys: Record<number, string> = {
  [BagType.Fragment]: "V_BAG_FRAGMENT",
  [BagType.GiftBox]: "V_BAG_GIFTBOX",
};

/** How many of a fragment make one whole. */
export const piecesOfWhole = (fragment: ItemBase) => Number(fragment.getItemInfo().effectStr);

export const canCompose = (fragment: ItemBase) => fragment.getAmount() >= piecesOfWhole(fragment);
