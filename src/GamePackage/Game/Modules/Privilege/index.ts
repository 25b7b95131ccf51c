/*
 * Registers the privilege cards' model and windows, and adds a door to the main screen that opens
 * `PrivilegeMainView`.
 */
import { ViewManager } from "#core";
import { ModuleId, mainDoors, registerFeature, sellsWithoutHub } from "#game";
import { FightCardView, LianQiCardView, PrivilegeCardView } from "./cardWindows";
import { PrivilegeMainView } from "./PrivilegeMainView";
import { CARDS_RED, PrivilegeModel } from "./PrivilegeModel";

const views = { PrivilegeMainView, PrivilegeCardView, LianQiCardView, FightCardView };

/**
 * Derived from `views`, so a window added there is also known by name to the typed calls.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PrivilegeModel }, views });

mainDoors.push({
  id: ModuleId.Privilege_Month.id,
  title: "Privilege_door",
  redType: CARDS_RED,
  checkShowFunc: sellsWithoutHub,
  onTap: () => ViewManager.open("PrivilegeMainView"),
});
