/*
 * Registers the settings feature: its model and its windows, under the names by which ViewManager
 * opens them.
 */
import { registerFeature } from "#game";
import { ActivationCodeView } from "./ActivationCodeView";
import { GameSettingView } from "./GameSettingView";
import { NameEditView } from "./NameEditView";
import { PlayerSettingView } from "./Player/PlayerSettingView";
import { PowerSavingView } from "./PowerSavingView";
import { SettingModel } from "./SettingModel";
import * as settingViews from "./settingViews";

const views = {
  ...settingViews,
  PlayerSettingView,
  NameEditView,
  ActivationCodeView,
  PowerSavingView,
  GameSettingView,
};

declare global {
  // Derives the window types from the object above, so a window added there is known to typed
  // calls too.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { SettingModel }, views });
