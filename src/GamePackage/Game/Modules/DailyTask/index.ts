/*
 * Registers the model and window of the daily tasks and adds their home button, which carries both
 * the ordinary and the video dot.
 */
import { homeButtonOf, homeButtons, registerFeature } from "#game";
import { DailyTaskModel } from "./DailyTaskModel";
import { DailyTaskView } from "./DailyTaskView";

const views = { DailyTaskView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DailyTaskModel }, views });

homeButtons.push(
  homeButtonOf("DailyTask", "MainUI_DailyTask", { redType: "V_DAILY_TASK", adType: "V_DAILY_TASK_AD" }),
);
