import { ActivityType, ModuleId, registerFeature } from "#game";
import { ActivityLuckyPlateModel } from "./ActivityLuckyPlateModel";
import { ActivityLuckyPlateOddsView } from "./ActivityLuckyPlateOddsView";
import { ActivityLuckyPlateView } from "./ActivityLuckyPlateView";

const views = { ActivityLuckyPlateView, ActivityLuckyPlateOddsView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  views,
  activities: {
    [ModuleId.OnlineTurntable.id]: {
      view: "ActivityLuckyPlateView",
      actType: ActivityType.OnlineTurntable,
      model: ActivityLuckyPlateModel,
      dataName: "onlineTurntable",
      configEx: "Turntable",
    },
  },
});
