import { registerFeature } from "../../FMVC/Core/registerFeature";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";

registerFeature({ models: { PlayerModel }, controllers: { PlayerController } });
