import { Dispatcher, LayerDepth, ViewManager } from "#core";
import { BindManager, DynamicConfigData, playEffect, windowOf } from "#game";
import { listGains } from "./listGains";

/** A grade was left behind: what it gave, beside what the new one gives. */
export class MainTaskUpgradeView extends windowOf("MainTask/MainTaskUpgradeView") {
  /** The grade before. */
  declare _args: { level: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { cmp } = this.ui;
    const { oldTitle, oldList, curTitle, curList, effect, btn_ok } = cmp.ui;
    const { t_Grade } = DynamicConfigData;
    const [before, now] = [t_Grade[this._args.level], t_Grade[this._args.level + 1]];
    BindManager.bindDutyName(oldTitle).setData(before);
    BindManager.bindDutyName(curTitle).setData(now);
    listGains(oldList, before, "now");
    listGains(curList, now, "next");
    cmp.setPages({ next: now ? "yes" : "no" });
    playEffect(effect, "Spine/UI/jingjietupo_texiao", "animation", true);
    btn_ok.addClickListener(() => this.closeView());
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }

  /** Rewards that came meanwhile were held back. */
  override _exit() {
    Dispatcher.dispatchEvent("show_gameReward", { gamePlayType: 0 });
    if (ViewManager.isOpenView("GradeUpView")) ViewManager.close("GradeUpView");
  }
}
