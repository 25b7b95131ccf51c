import { registerFeature } from "../../FMVC/Core/registerFeature";
import { AdView } from "./AdView";

registerFeature({ views: { AdView } });
