import { reportUncaughtErrors } from "../Extends/errorReports";
import { PublicExtends } from "../Extends/PublicExtends";

/** What must be in place before anything else of the framework starts. */
export class ExtendManager {
  static doExtend() {
    reportUncaughtErrors();
    PublicExtends.addExtend();
  }
}
