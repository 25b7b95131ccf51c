import { registerFeature } from "#game";
import { StoveController } from "./StoveController";
import { StoveModel } from "./StoveModel";

registerFeature({ models: { StoveModel }, controllers: { StoveController } });
