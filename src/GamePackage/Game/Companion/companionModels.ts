import type { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import type { MountBaseModel } from "./MountBaseModel";

/** The models of mounts, hidden weapons and back decorations, by kind of appearance. Features add theirs. */
export const companionModels: { [Type in AppearanceType]?: () => MountBaseModel } = {};
