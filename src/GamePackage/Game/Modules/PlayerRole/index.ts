import { registerFeature } from "#game";
import { PlayerRoleModel } from "./PlayerRoleModel";

registerFeature({ models: { PlayerRoleModel } });
