/*
 * Makes functions that open a known screen by name and otherwise show a notice.
 */
import { ViewManager } from "#core";
import { DynamicConfigData, RollTips } from "#game";

export const notYet = () => RollTips.show(DynamicConfigData.Desc.moduleOpen_NoOpen);

/** Not every build has every screen. */
export const opening = (view: string) => () =>
  ViewManager.knows(view) ? ViewManager.openByName(view) : notYet();
