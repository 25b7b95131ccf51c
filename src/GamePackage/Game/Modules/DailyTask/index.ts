import { registerFeature } from "#game";
import { DailyTaskModel } from "./DailyTaskModel";
import { DailyTaskView } from "./DailyTaskView";

const views = { DailyTaskView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DailyTaskModel }, views });
