import { LayerDepth, Scheduler, StringUtil, ViewManager, withDesign } from "#core";
import { BaseActView, DynamicConfigData, type EventWindowArgs, ModelManager, playEffect } from "#game";
import type { DesignPath, UIObject } from "#uikit";
import { type Match3GameModel, showToast } from "./Match3GameModel";

/** Seconds for the joy of a win. The reward comes when its words are gone, or it would lie under them. */
const JOY = 2;

/** A window of the small games. Opened for no event it belongs to the front game, and lies over all that the game opens. */
class SmallGameWindow extends BaseActView {
  declare model: Match3GameModel;

  override getUseConfig() {
    return false;
  }

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    if (this.activityType) return;
    this.model = ModelManager.Match3GameModel;
    this._rootDepth = LayerDepth.AlertWindow;
  }

  /** Another window of the game may open in the same moment. */
  override _exit() {
    Scheduler.scheduleOnce(0, () => this.model.showOutside());
  }

  /** Writes what is left of the front game, now and every second. */
  showFrontTime(label: UIObject) {
    const show = () => {
      label.text = StringUtil.format(DynamicConfigData.Desc.SG_Match_Time_Format, this.model.getCurSec());
    };
    this.schedule(show, 1);
    show();
  }

  /** Says that the game is won, under falling petals, and goes back to the stations. */
  celebrateWin(words: string, petals: UIObject) {
    showToast(words);
    playEffect(petals, "Spine/UI/gongxihuode_texiao", "petals", true);
    this.scheduleOnce(() => this.openEnterView(), JOY);
  }

  /** Back to the stations, if there is time for another game. */
  openEnterView() {
    this.closeView();
    if (this.model.isCanStart()) ViewManager.open("SGameEnterView", this._args);
  }
}

export const smallGameOf = <A extends DesignPath>(address: A) => withDesign(SmallGameWindow, address);
