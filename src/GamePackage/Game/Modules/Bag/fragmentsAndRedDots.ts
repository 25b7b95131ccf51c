/*
 * Tells which bags have a red dot, and whether a stack holds enough fragments to make a whole
 * item.
 */
import { BagType, type ItemBase, type RedKey } from "#game";

/** Of the bag window's tabs. */
export const redKeys: { [bag: number]: RedKey | undefined } & Record<
  BagType.Fragment | BagType.GiftBox,
  RedKey
> = {
  [BagType.Fragment]: "V_BAG_FRAGMENT",
  [BagType.GiftBox]: "V_BAG_GIFTBOX",
};

export const fragmentsNeeded = (fragment: ItemBase) => Number(fragment.getItemInfo().effectStr);

/**
 * If `effectStr` is not a number, the need is NaN and this is false.
 */
export const canCompose = (fragment: ItemBase) => fragment.getAmount() >= fragmentsNeeded(fragment);
