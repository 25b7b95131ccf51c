/*
 * Registers the models and views of two task events that run over days, and decides where the
 * player finds the first of them. That event has both a home button and a state in the activity
 * list, and both read SevenDayTaskModel whenever they are asked. The button gives way to the list
 * once the days are over.
 */
import {
  ActivityType,
  activityListStates,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleId,
  ModuleUtil,
  registerFeature,
} from "#game";
import { DAYS, SecondWeekTaskModel, SevenDayTaskModel } from "./SevenDayTaskModel";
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

/**
 * Both conditions count: a player past the last day for whom the ActivityInfo module is still
 * closed keeps the home button.
 */
const isInList = () =>
  ModelManager.SevenDayTaskModel.curDay > DAYS && ModuleUtil.isOpen(ModuleId.ActivityInfo.id);

activityListStates[ActivityType.SevenDayTask] = () => {
  const left = ModelManager.SevenDayTaskModel.getTaskLeftTimeSec();
  return { left, isOn: left > 0 };
};

homeButtons.push(
  homeButtonOf("SevenDayTask", "MainUI_SevenDayTask", {
    place: "weeks",
    redType: `V_ACTIVITY_${ActivityType.SevenDayTask}`,
    // After the seventh day, the activity list leads to the tasks.
    checkShowFunc: () => ModelManager.SevenDayTaskModel.isOpen() && !isInList(),
    leftTime: () => ModelManager.SevenDayTaskModel.remainTime(),
  }),
);
