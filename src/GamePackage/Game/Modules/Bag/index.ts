import { registerFeature } from "#game";
import { BagController } from "./BagController";

registerFeature({ controllers: { BagController } });
