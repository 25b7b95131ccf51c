/*
 * Registers the pigeon's model and views. The global `Views` type is derived from the same `views`
 * object, so a view added there is typed too.
 */
import { registerFeature } from "#game";
import { PigeonLetterView } from "./PigeonLetterView";
import { PigeonModel } from "./PigeonModel";
import { PigeonGiftsView, PigeonLettersView } from "./PigeonPages";
import { PigeonView } from "./PigeonView";

const views = { PigeonView, PigeonLettersView, PigeonGiftsView, PigeonLetterView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { PigeonModel },
  views,
});
