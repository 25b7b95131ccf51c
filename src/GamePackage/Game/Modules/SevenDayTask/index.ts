import { ActivityType, doorOf, ModelManager, ModuleId, mainDoors, registerFeature } from "#game";
import { SecondWeekTaskModel, SevenDayTaskModel } from "./SevenDayTaskModel";
import { SecondWeekTaskView, SevenDayTaskView } from "./SevenDayTaskView";

const views = { SevenDayTaskView, SecondWeekTaskView };

declare global {
  interface Views extends Instances<typeof views> {}
}

const week = (view: keyof typeof views) => ({ view, actType: -1 });

registerFeature({
  models: { SevenDayTaskModel, SecondWeekTaskModel },
  views,
  activities: {
    [ModuleId.SevenDayTask.id]: week("SevenDayTaskView"),
    [ModuleId.SecondWeekTask.id]: week("SecondWeekTaskView"),
  },
});

mainDoors.push(
  doorOf("SevenDayTask", "MainUI_SevenDayTask", {
    place: "weeks",
    redType: `V_ACTIVITY_${ActivityType.SevenDayTask}`,
    checkShowFunc: () => ModelManager.SevenDayTaskModel.isOpen(),
    leftTime: () => ModelManager.SevenDayTaskModel.remainTime(),
  }),
);
