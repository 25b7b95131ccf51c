import { registerFeature } from "../../FMVC/Core/registerFeature";
import { PigeonLetterView } from "./PigeonLetterView";
import { PigeonModel } from "./PigeonModel";
import { PigeonGiftsView, PigeonLettersView } from "./PigeonPages";
import { PigeonView } from "./PigeonView";

registerFeature({
  models: { PigeonModel },
  views: { PigeonView, PigeonLettersView, PigeonGiftsView, PigeonLetterView },
});
