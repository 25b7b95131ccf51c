/*
 * Registers the model, controllers and window with the game. `Views` is typed from the same
 * `views` object, so both stay in step.
 */
import { registerFeature } from "#game";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";
import { SexEditView } from "./SexEditView";
import { VideoAndShareReports } from "./VideoAndShareReports";

const views = { SexEditView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PlayerModel }, controllers: { PlayerController, VideoAndShareReports }, views });
