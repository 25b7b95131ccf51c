import { Controller } from "#core";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import type { LoadUnits } from "./TransitionModel";

declare global {
  interface EventNames {
    /** The game starts to load this many tables and screens. */
    TransitionDegree_UpdateStart: [units: LoadUnits];
    /** More tables or screens have been loaded for the game's start: this many since the last event. */
    TransitionDegree_Update: [units: LoadUnits];
  }
}

/** Counts what is loaded even if no progress screen is open. */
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
