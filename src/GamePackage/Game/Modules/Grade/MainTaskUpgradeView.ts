/*
 * Compares two neighbouring rows of `t_Grade` when the window opens: the row of the passed level
 * and the one after it fill the titles and both lists. The button closes the window, and `_exit`
 * then hands control on by event and closes `GradeUpView` if it is still open.
 */
import { Dispatcher, LayerDepth, ViewManager } from "#core";
import { BindManager, DynamicConfigData, playEffect, windowOf } from "#game";
import { listGradeAttributes } from "./listGradeAttributes";

/** The result of a new grade: old and new attributes. */
export class MainTaskUpgradeView extends windowOf("MainTask/MainTaskUpgradeView") {
  /** The previous grade. */
  declare _args: { level: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { cmp } = this.ui;
    const { oldTitle, oldList, curTitle, curList, effect, btn_ok } = cmp.ui;
    const { t_Grade } = DynamicConfigData;
    // With level 4, rows 4 and 5 are read. After the last grade `now` is undefined, which selects
    // the page "no" below.
    const [before, now] = [t_Grade[this._args.level], t_Grade[this._args.level + 1]];
    BindManager.bindDutyName(oldTitle).setData(before);
    BindManager.bindDutyName(curTitle).setData(now);
    listGradeAttributes(oldList, before, "now");
    listGradeAttributes(curList, now, "next");
    cmp.setPages({ next: now ? "yes" : "no" });
    playEffect(effect, "Spine/UI/jingjietupo_texiao", "animation", true);
    btn_ok.addClickListener(() => this.closeView());
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }

  /** Show the rewards that were held back while this window was open. */
  override _exit() {
    Dispatcher.dispatchEvent("show_gameReward", { gamePlayType: 0 });
    if (ViewManager.isOpenView("GradeUpView")) ViewManager.close("GradeUpView");
  }
}
