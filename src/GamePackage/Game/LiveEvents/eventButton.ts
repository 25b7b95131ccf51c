import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { canShowOffers, type HomeButton } from "../UI/homeButtons";

/**
 * The door of a timed event: it hangs in the main screen's sky while the event runs, and counts down to its end. It
 * takes turns with the other main events; a side event is `passing`, and hangs beside them for its days.
 */
export const eventButton = (module: number, type: ActivityType, more?: Partial<HomeButton>): HomeButton => ({
  id: module,
  place: "event",
  title: () => DynamicConfigData.t_module[module]?.name ?? "",
  redType: `V_ACTIVITY_${type}`,
  actType: type,
  iconActType: type,
  checkShowFunc: () => canShowOffers() && ModelManager.ActivityModel.hasActivity(type),
  ...more,
});
