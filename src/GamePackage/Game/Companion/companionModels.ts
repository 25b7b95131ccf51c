import type { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import type { MountBaseModel } from "./MountBaseModel";

/** Features add theirs. */
export const companionModels: { [Type in AppearanceType]?: () => MountBaseModel } = {};
