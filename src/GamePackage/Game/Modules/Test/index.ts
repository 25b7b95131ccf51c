/*
 * Registers the test windows and the keyboard controller with the game.
 */
import { ViewManager } from "#core";
import { RollTips, registerFeature } from "#game";
import { CardTestView } from "./CardTestView";
import { KeyboardController } from "./KeyboardController";
import * as tools from "./testViews";

const views = { CardTestView, ...tools };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ controllers: { KeyboardController }, views });

// Asked anew at each call, so rewards are hidden just while the command window exists.
RollTips.hidesRewards = () => ViewManager.getView("CardTestView") !== false;
