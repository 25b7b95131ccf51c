import { ViewManager } from "#core";
import { DynamicConfigData, RollTips } from "#game";

export const showNotOpenYet = () => RollTips.show(DynamicConfigData.Desc.moduleOpen_NoOpen);

/** Not every build has every screen. */
export const viewOpener = (view: string) => () =>
  ViewManager.knows(view) ? ViewManager.openByName(view) : showNotOpenYet();
