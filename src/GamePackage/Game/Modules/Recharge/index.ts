import { registerFeature } from "#game";
import { RechargeModel } from "./RechargeModel";

registerFeature({ models: { RechargeModel } });
