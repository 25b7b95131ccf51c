/*
 * Two pop-up windows: one announces the player's rank and can't be closed during its first
 * seconds, the other shows the contents of a reward box that its opener passes in.
 */
import { LayerDepth } from "#core";
import { DynamicConfigData, ItemCell, ModelManager, playCelebration, type ResEntry, windowOf } from "#game";

const MIN_SECONDS_SHOWN = 3;

/** The player's rank at the beginning of a season. */
export class RunChampionshipTipsView extends windowOf("RunChampionship/RunChampionshipTipsView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * The window's own listener on the background does the closing instead, since it has to look at
   * the countdown.
   */
  override _bgClose = false;
  private timeNum = MIN_SECONDS_SHOWN;

  override _initUI() {
    const { RunChampionshipModel: model } = ModelManager;
    const { hint, rays, sicon, txt_level, txt_level1, txt_num, txt_time } = this.ui.win.ui;
    const { rank, meter } = DynamicConfigData.t_RunChampionshipConfig[model.dan];
    sicon.url = model.getDanIcon();
    txt_level.text = txt_level1.text = rank;
    txt_num.text = `${meter}M`;
    playCelebration(rays);
    this.schedule(() => {
      // Counts down before it draws, so the texts are 2S, 1S, 0S and then nothing. Closing works
      // from 0S on, and the hint appears one tick later, when the counter is negative.
      txt_time.text = --this.timeNum < 0 ? "" : `${this.timeNum}S`;
      hint.visible = this.timeNum < 0;
    }, 1);
    this.ui.blackbg.addClickListener(() => {
      if (this.timeNum <= 0) this.closeView();
    });
  }
}

export class RunChampionshipRewardView extends windowOf("RunChampionship/RunChampionshipRewardView") {
  declare _args: { rewards: readonly ResEntry[]; gicon: string };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { effectLoader, icon, list } = this.ui;
    const { rewards, gicon } = this._args;
    icon.url = gicon;
    ItemCell.fill(list, rewards);
    playCelebration(effectLoader);
  }
}
