import { ViewManager } from "#core";
import { DynamicConfigData, RollTips } from "#game";

export const showNotOpenYet = () => RollTips.show(DynamicConfigData.Desc.moduleOpen_NoOpen);

/** Returns a function that opens a view, or shows a toast if this build doesn't have it. */
export const viewOpener = (view: string) => () =>
  ViewManager.isRegistered(view) ? ViewManager.openByName(view) : showNotOpenYet();
