/*
 * Registers the bag's controller and windows with the game, and makes the windows for gift and
 * choice boxes open in place of ordinary tips. The keys of `views` are the names by which windows
 * are opened.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, registerFeature } from "#game";
import { BagController } from "./BagController";
import { BagView } from "./BagView";
import { BuyItemView } from "./BuyItemView";
import { BoxChoseGiftView, BoxChoseView, ChoseInfoView } from "./boxDialogs";
import { EnumView } from "./EnumView";
import { BagBatchView, BagChoseView, BagExchangeView } from "./stackDialogs";
import { UseItemView } from "./UseItemView";

const views = {
  BagView,
  BagExchangeView,
  BagBatchView,
  BagChoseView,
  BoxChoseView,
  BoxChoseGiftView,
  ChoseInfoView,
  BuyItemView,
  UseItemView,
  EnumView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ controllers: { BagController }, views });

// The amount of 1 is a default: an amount in `data` comes later in the spread and replaces it.
ItemTips.register([ItemType.GiftBox, ItemType.ChoiceBox], ({ data }) =>
  ViewManager.open("ChoseInfoView", { rewad: { amount: 1, ...data } }),
);
