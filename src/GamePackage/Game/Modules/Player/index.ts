import { registerFeature } from "#game";
import { PlatformReports } from "./PlatformReports";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";
import { SexEditView } from "./SexEditView";

const views = { SexEditView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PlayerModel }, controllers: { PlayerController, PlatformReports }, views });
