import { tabbedWindowOf } from "#game";

/** One tab for each activity of a group. */
export class ActivityFrame1View extends tabbedWindowOf("Gift/ActivityFrame1View") {
  override _initUI() {
    const pages = (this._args.viewData ?? []).map(({ page }) => String(page));
    if (this.viewCtrl && pages.length > 0) this.viewCtrl.pages = pages;
  }
}
