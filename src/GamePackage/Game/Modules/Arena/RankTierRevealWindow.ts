/*
 * Celebrates a rank tier in a pop-up that can't be tapped away during its first seconds.
 */
import { LayerDepth } from "#core";
import { PathConfiger, playCelebration, windowOf } from "#game";

const MIN_OPEN_SECONDS = 3;

export abstract class RankTierRevealWindow extends windowOf("Arena/ArenaTipsView") {
  override _rootDepth = LayerDepth.PopWindow;
  private left = MIN_OPEN_SECONDS;

  protected reveal(dan: number, name: string) {
    const { blackBg, hint, rays, sicon, txt_level, txt_time } = this.ui;
    sicon.url = PathConfiger.getArenaTitlePath(dan);
    txt_level.text = name;
    this.play("show");
    playCelebration(rays);
    // The ticks show "2S", "1S" and "0S". From the third on, a tap closes the window; the fourth
    // clears the text and shows the hint.
    this.schedule(() => {
      txt_time.text = --this.left < 0 ? "" : `${this.left}S`;
      hint.visible = this.left < 0;
    }, 1);
    blackBg.addClickListener(() => {
      if (this.left <= 0) this.closeView();
    });
  }
}
