import { EngineExtends } from "../Extends/EngineExtends";
import { reportUncaughtErrors } from "../Extends/errorReports";
import { PublicExtends } from "../Extends/PublicExtends";
import { UiKitExtends } from "../Extends/UiKitExtends";

/** Must run before the first screen is built, whose pictures couldn't be loaded otherwise. */
export class ExtendManager {
  static doExtend() {
    reportUncaughtErrors();
    PublicExtends.addExtend();
    UiKitExtends.addExtend();
    EngineExtends.addExtend();
  }
}
