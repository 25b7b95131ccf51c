/*
 * Registers the activity's model and views, and adds its button to the home screen. The views
 * object is also the source of the global view types, so a view added there needs no second entry.
 */
import { ActivityType, homeButtonOf, homeButtons, ModelManager, ModuleId, registerFeature } from "#game";
import { ChapterActivityModel } from "./ChapterActivityModel";
import { ChapterActivityView, ChapterGiftView, ChapterTaskView } from "./ChapterActivityView";

const views = { ChapterActivityView, ChapterTaskView, ChapterGiftView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { ChapterActivityModel },
  views,
  activities: { [ModuleId.ChapterActivity.id]: { view: "ChapterActivityView", actType: -1 } },
});

homeButtons.push(
  homeButtonOf("ChapterActivity", "MainUI_ChapterActivity", {
    place: "event",
    redType: `V_ACTIVITY_${ActivityType.ChapterTask}`,
    actType: ActivityType.ChapterTask,
    // Otherwise the big events, such as the treasure hunt and the festivals, come first.
    isUrgent: () => ModelManager.ChapterActivityModel.isDue,
    // An activity that is running isn't enough: until its task data is there as well, this returns
    // false.
    checkShowFunc: () =>
      ModelManager.ChapterActivityModel.getTaskData() !== undefined &&
      ModelManager.ActivityModel.hasActivity(ActivityType.ChapterTask),
  }),
);
