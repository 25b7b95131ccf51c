import { registerFeature } from "../../FMVC/Core/registerFeature";
import { MainUIController } from "./MainUIController";
import { MainUIView } from "./MainUIView";

registerFeature({ controllers: { MainUIController }, views: { MainUIView } });
