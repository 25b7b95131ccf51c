import { LayerDepth, Scheduler, StringUtil, ViewManager, withDesign } from "#core";
import { BaseActView, DynamicConfigData, type EventWindowArgs, ModelManager, playEffect } from "#game";
import type { DesignPath, UIObject } from "#uikit";
import { type Match3GameModel, showToast } from "./Match3GameModel";

/** Seconds between a win's celebration and its reward. The celebration's toast is fading by then. */
const WIN_SECONDS = 2;

/** Without an activity type, the window belongs to the trial game. It is then above the main game's windows. */
class SmallGameWindow extends BaseActView {
  declare model: Match3GameModel;
  protected override isReplacedByNext = false;

  override getUseConfig() {
    return false;
  }

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    if (this.activityType) return;
    this.model = ModelManager.Match3GameModel;
    this._rootDepth = LayerDepth.AlertWindow;
  }

  /** Wait a frame: if another window of the small game opens now, the rewards must not be shown yet. */
  override _exit() {
    Scheduler.scheduleOnce(0, () => this.model.showRewardsIfClosed());
  }

  showTrialTime(label: UIObject) {
    const show = () => {
      label.text = StringUtil.format(DynamicConfigData.Desc.SG_Match_Time_Format, this.model.getCurSec());
    };
    this.schedule(show, 1);
    show();
  }

  celebrateWin(text: string, petals: UIObject) {
    showToast(text);
    playEffect(petals, "Spine/UI/gongxihuode_texiao", "petals", true);
    this.scheduleOnce(() => this.openEnterView(), WIN_SECONDS);
  }

  /** The level selection doesn't open again once the trial game's time is up. */
  openEnterView() {
    this.closeView();
    if (this.model.isCanStart()) ViewManager.open("SGameEnterView", this._args);
  }
}

export const smallGameOf = <A extends DesignPath>(address: A) => withDesign(SmallGameWindow, address);
