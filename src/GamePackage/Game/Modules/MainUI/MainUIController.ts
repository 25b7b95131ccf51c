import { Controller } from "#core";
import { GlobalUtil } from "../../Utils/GlobalUtil";
import { ModuleUtil } from "../../Utils/ModuleUtil";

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
}
