import { EngineExtends } from "../Extends/EngineExtends";
import { reportUncaughtErrors } from "../Extends/errorReports";
import { PublicExtends } from "../Extends/PublicExtends";
import { UiKitExtends } from "../Extends/UiKitExtends";

/**
 * Installs global functions, error reports and the connections between engine, UI kit and game. Must run before
 * everything else in the framework.
 */
export class ExtendManager {
  static doExtend() {
    reportUncaughtErrors();
    PublicExtends.addExtend();
    UiKitExtends.addExtend();
    EngineExtends.addExtend();
  }
}
