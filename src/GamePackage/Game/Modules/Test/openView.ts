/*
 * Makes functions that open a window by name, or show a notice if none is registered.
 */
import { ViewManager } from "#core";
import { DynamicConfigData, RollTips } from "#game";

export const showNotOpenYet = () => RollTips.show(DynamicConfigData.Desc.moduleOpen_NoOpen);

export const viewOpener = (view: string) => () =>
  ViewManager.isRegistered(view) ? ViewManager.openByName(view) : showNotOpenYet();
