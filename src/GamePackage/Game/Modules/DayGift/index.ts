/*
 * Registers the daily packs' model and view, and adds the view to the global Views type.
 */
import { registerFeature } from "#game";
import { DayGiftModel } from "./DayGiftModel";
import { DayGiftView } from "./DayGiftView";

const views = { DayGiftView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DayGiftModel }, views });
