/*
 * Opens alerts and closes them by view name. The name is made of the class name and an id, so
 * showing an id again while its view exists returns that view instead of opening another. No list
 * is kept here: the open alerts are requested from `ViewManager` each time.
 */
import { published } from "#engine";
import { AlerSystView } from "../Extends/AlerSystView";
import type { AlertOptions } from "../Extends/AlertBase";
import { ViewManager } from "../FMVC/ViewManager";
import { StringUtil } from "./StringUtil";
import { UIDUtil } from "./UIDUtil";

const CLASS_NAME = "AlerSystView";

ViewManager.register({ AlerSystView });

export class AlertUtil {
  static show(alert: string | AlertOptions): [view: AlerSystView | undefined, viewName: string] {
    const options = typeof alert === "string" ? { text: alert } : alert;
    const {
      id = UIDUtil.getUID(),
      title = StringUtil.Desc.common_tips ?? published("LoginDesc")?.common_tips,
    } = options;
    const viewName = CLASS_NAME + id;
    // `options` comes first, so that the defaults for `id` and `title` also replace properties
    // that are explicitly undefined.
    const args = { ...options, id, title, className: CLASS_NAME, viewName };
    const view = ViewManager.getView(viewName) || ViewManager.openByName(viewName, args);
    return [view as AlerSystView | undefined, viewName];
  }

  static simpleShowYesNo(text: string, onYes: () => void) {
    AlertUtil.show({ text, type: "yes_no", noClose: "yes", lock: true, onYes });
  }

  static close(viewName: string) {
    // A name without an open alert is ignored.
    const view = openAlerts().find((alert) => alert._viewName === viewName);
    if (view) ViewManager.close(viewName, false, view);
  }

  static closeAll() {
    for (const alert of openAlerts()) AlertUtil.close(alert._viewName);
  }

  /** @published */
  static isShowView() {
    return openAlerts().length > 0;
  }
}

const openAlerts = () => ViewManager.viewsOf(AlerSystView);
