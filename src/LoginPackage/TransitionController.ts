import { Controller } from "#core";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import type { LoadUnits } from "./TransitionModel";

declare global {
  interface EventNames {
    /** How much there is to load of each kind. */
    TransitionDegree_UpdateStart: [units: LoadUnits];
    /** What has been loaded since. */
    TransitionDegree_Update: [units: LoadUnits];
  }
}

/** Keeps the count of what has been loaded, whether or not a screen shows it. */
export class TransitionController extends Controller {
  TransitionDegree_UpdateStart(_event: string, units: LoadUnits) {
    LoginUtil.TransitionModel.initLoadStateData(units);
  }

  TransitionDegree_Update(_event: string, units: LoadUnits) {
    LoginUtil.TransitionModel.updateLoadStateData(units);
  }

  TransitionDegree_UpdateEnd() {
    LoginUtil.LoginModel.reach(LoginPhase.AllLoaded);
  }
}
