import { registerFeature } from "#game";
import { MainTaskModel } from "./MainTaskModel";

registerFeature({ models: { MainTaskModel } });
