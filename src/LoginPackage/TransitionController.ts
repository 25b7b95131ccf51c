import { Controller } from "#core";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import type { LoadUnits } from "./TransitionModel";

declare global {
  interface EventNames {
    /** The game starts to load its tables and screens, in this many steps. */
    TransitionDegree_UpdateStart: [units: LoadUnits];
    /** This many more of these steps are done. */
    TransitionDegree_Update: [units: LoadUnits];
  }
}

/** Counts the steps of loading even if no progress screen is open. */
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
