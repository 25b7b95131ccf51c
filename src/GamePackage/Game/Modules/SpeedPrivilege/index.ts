/*
 * Registers the speed-up's model and window, and adds the window to the global `Views` type.
 */
import { registerFeature } from "#game";
import { SpeedPrivilegeModel } from "./SpeedPrivilegeModel";
import { SpeedPrivilegeView } from "./SpeedPrivilegeView";

const views = { SpeedPrivilegeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { SpeedPrivilegeModel }, views });
