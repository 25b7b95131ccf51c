import { EngineExtends } from "../Extends/EngineExtends";
import { reportUncaughtErrors } from "../Extends/errorReports";
import { PublicExtends } from "../Extends/PublicExtends";
import { UiKitExtends } from "../Extends/UiKitExtends";

/** What must be in place before anything else of the framework starts. */
export class ExtendManager {
  static doExtend() {
    reportUncaughtErrors();
    PublicExtends.addExtend();
    UiKitExtends.addExtend();
    EngineExtends.addExtend();
  }
}
