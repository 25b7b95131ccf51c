/*
 * Registers the shop page and adds it to the global `Views`.
 */
import { registerFeature } from "#game";
import { ShopView } from "./ShopView";

const views = { ShopView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
