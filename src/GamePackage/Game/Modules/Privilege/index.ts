import { registerFeature } from "#game";
import { PrivilegeModel } from "./PrivilegeModel";

registerFeature({ models: { PrivilegeModel } });
