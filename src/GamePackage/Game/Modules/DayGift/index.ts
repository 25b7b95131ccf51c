import { ActivityType, ModelManager, ModuleId, mainDoors, registerFeature, sellsWithoutHub } from "#game";
import { DAY_GIFT_RED, DayGiftModel } from "./DayGiftModel";
import { DayGiftView } from "./DayGiftView";

const views = { DayGiftView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DayGiftModel }, views });

mainDoors.push({
  id: ModuleId.DayGift.id,
  title: "DayGift_door",
  redType: DAY_GIFT_RED,
  checkShowFunc: () => sellsWithoutHub() && ModelManager.ActivityModel.hasActivity(ActivityType.DayGift),
});
