import { registerFeature } from "#game";
import { MainTaskModel } from "./MainTaskModel";

import { MainTaskView } from "./MainTaskView";

registerFeature({ models: { MainTaskModel }, binders: { MainTaskView } });
