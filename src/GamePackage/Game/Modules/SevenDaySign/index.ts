/*
 * Registers the model and window of the seven-day sign-in with the game and links activity 41 to
 * the window.
 */
import { registerFeature } from "#game";
import { SevenDaySignModel } from "./SevenDaySignModel";
import { SevenDaySignView } from "./SevenDaySignView";

const views = { SevenDaySignView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { SevenDaySignModel },
  views,
  activities: { 41: { view: "SevenDaySignView", actType: -1 } },
});
