import { registerFeature } from "#game";
import { GiftModel } from "./GiftModel";

registerFeature({ models: { GiftModel } });
