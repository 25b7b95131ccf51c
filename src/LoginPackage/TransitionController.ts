import { Controller } from "#core";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import type { LoadUnits } from "./TransitionModel";

declare global {
  interface EventNames {
    /** Event: the game starts to load. Argument: the number of items to load, by kind (tables or screens). */
    TransitionDegree_UpdateStart: [units: LoadUnits];
    /**
     * Event: more tables or screens have been loaded for the game's start. Argument: how many of each kind since the
     * last event.
     */
    TransitionDegree_Update: [units: LoadUnits];
  }
}

/** Counts the items that are loaded for the start of the game, even if no progress screen is open. */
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
