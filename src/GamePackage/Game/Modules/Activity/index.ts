import { registerFeature } from "#game";
import { ActivityController } from "./ActivityController";
import { ActivityModel } from "./ActivityModel";

registerFeature({ models: { ActivityModel }, controllers: { ActivityController } });
