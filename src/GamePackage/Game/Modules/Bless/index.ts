import { registerFeature } from "#game";
import { BlessModel } from "./BlessModel";

registerFeature({ models: { BlessModel } });
