import { registerFeature } from "#game";
import { GuildModel } from "./GuildModel";

registerFeature({ models: { GuildModel } });
