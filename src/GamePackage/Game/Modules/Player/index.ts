import { registerFeature } from "#game";
import { PlatformRelay } from "./PlatformRelay";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";

registerFeature({ models: { PlayerModel }, controllers: { PlayerController, PlatformRelay } });
