import { BagType, type ItemBase, type RedKey } from "#game";

/** The bags whose tabs carry a red dot. */
export const redKeys: { [bag: number]: RedKey | undefined } & Record<
  BagType.Fragment | BagType.GiftBox,
  RedKey
> = {
  [BagType.Fragment]: "V_BAG_FRAGMENT",
  [BagType.GiftBox]: "V_BAG_GIFTBOX",
};

/** How many of a fragment make one whole. */
export const piecesOfWhole = (fragment: ItemBase) => Number(fragment.getItemInfo().effectStr);

export const canCompose = (fragment: ItemBase) => fragment.getAmount() >= piecesOfWhole(fragment);
