import { registerFeature } from "#game";
import { DayGiftModel } from "./DayGiftModel";

registerFeature({ models: { DayGiftModel } });
