import { ViewManager } from "#core";
import { DynamicConfigData, RollTips } from "#game";

export const showNotOpenYet = () => RollTips.show(DynamicConfigData.Desc.moduleOpen_NoOpen);

/** Shows a toast if this build doesn't have the view. */
export const viewOpener = (view: string) => () =>
  ViewManager.isRegistered(view) ? ViewManager.openByName(view) : showNotOpenYet();
