/*
 * Turns `module_check` events into calls of `ModuleUtil.checkModuleOpen`, immediately or batched
 * under one shared key, and switches battles to double speed on `ServiceCommit_testerTapped`.
 */
import { Controller } from "#core";
import { BattleSpeedType, GlobalUtil, ModuleUtil } from "#game";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";

declare global {
  interface EventNames {
    /** Something has changed that may unlock features. */
    module_check: [condition?: number, value?: unknown, atOnce?: boolean];
  }
}

/** After the last of several changes. */
const BATCH_SECONDS = 0.3;

export class MainUIController extends Controller {
  /**
   * An `atOnce` check leaves a batched one pending here, so both may run.
   */
  module_check(_event: string, a?: number, b?: unknown, atOnce = false) {
    if (atOnce) ModuleUtil.checkModuleOpen(a, b);
    else
      GlobalUtil.delayCallOnce(
        "MainUIController:module_check",
        () => ModuleUtil.checkModuleOpen(a, b),
        this,
        BATCH_SECONDS,
      );
  }

  ServiceCommit_testerTapped() {
    BattleConfigure.BattleSpeed = BattleSpeedType.Speed2X;
  }
}
