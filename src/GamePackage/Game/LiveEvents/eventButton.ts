/*
 * Builds an event's home button from its module and activity type. Title and visibility are
 * functions, worked out when called rather than when the button is created, and `more` is spread
 * last, so its fields replace the defaults.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { canShowOffers, type HomeButton } from "../UI/homeButtons";

/** For a side event, set `place` to "passing". */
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
