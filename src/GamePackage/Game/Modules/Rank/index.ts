import { registerFeature } from "#game";
import { RankModel } from "./RankModel";

registerFeature({ models: { RankModel } });
