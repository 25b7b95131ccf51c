import { Controller } from "#core";
import { BattleSpeedType, GlobalUtil, ModuleUtil } from "#game";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";

/** Seconds within which many changes are one. */
const GATHER = 0.3;

/** Answers what happens anywhere in the game and shows on the main screen. */
export class MainUIController extends Controller {
  /** Something has changed that may open modules. */
  module_check(_event: string, a?: unknown, b?: unknown, atOnce = false) {
    if (atOnce) ModuleUtil.checkModuleOpen(a, b);
    else
      GlobalUtil.delayCallOnce(
        "MainUIController:module_check",
        () => ModuleUtil.checkModuleOpen(a, b),
        this,
        GATHER,
      );
  }

  ServiceCommit_testerTapped() {
    BattleConfigure.BattleSpeed = BattleSpeedType.Speed2X;
  }
}
