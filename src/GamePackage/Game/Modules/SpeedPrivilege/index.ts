import { registerFeature } from "#game";
import { SpeedPrivilegeModel } from "./SpeedPrivilegeModel";

registerFeature({ models: { SpeedPrivilegeModel } });
