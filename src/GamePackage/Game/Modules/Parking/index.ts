/*
 * Registers the parking model, its windows, the cell binder and the chat row for shared places
 * with the game.
 */
import { addChatShare, ChatShareType, registerFeature } from "#game";
import { ParkingFriendView, ParkingShopView } from "./findYardsAndShopViews";
import { drawPlace, readPlace } from "./helpRequestMessage";
import { ParkingCell } from "./ParkingCell";
import { ParkingMainView } from "./ParkingMainView";
import { ParkingModel } from "./ParkingModel";
import {
  ParkingHandInView,
  ParkingIncomeView,
  ParkingManageView,
  ParkingMyManageView,
} from "./parkedMountAndYardRulesViews";
import { ParkingFightView, ParkingMsgView, ParkingPosPreView, ParkingResultView } from "./robberyAndLogViews";

/**
 * The keys are the names by which windows are opened and closed, such as "ParkingIncomeView", so
 * renaming a class here means changing those strings too.
 */
const views = {
  ParkingMainView,
  ParkingMyManageView,
  ParkingHandInView,
  ParkingManageView,
  ParkingIncomeView,
  ParkingPosPreView,
  ParkingFightView,
  ParkingResultView,
  ParkingMsgView,
  ParkingFriendView,
  ParkingShopView,
};

/**
 * Derived from the object above, so a window added there is typed without a second list.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ParkingModel }, views, binders: { ParkingCell } });

// The reader's result is what the drawing function receives as its place.
addChatShare(ChatShareType.ParkingPlunder, { rows: "com_parkingShare", read: readPlace, draw: drawPlace });
