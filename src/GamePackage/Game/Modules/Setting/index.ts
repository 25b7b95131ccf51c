import { registerFeature } from "#game";
import { SettingModel } from "./SettingModel";

registerFeature({ models: { SettingModel } });
