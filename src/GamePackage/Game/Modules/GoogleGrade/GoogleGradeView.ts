/*
 * Asks for one to five stars and sends the request for the reward. The chosen rating lives only in
 * the page of `c1`: `rate` sets it and redraws the stars, and `submit` reads it back. A tap on the
 * background shows a hint instead of closing the window.
 */
import { LayerDepth } from "#core";
import { DynamicConfigData, ModelManager, RollTips, windowOf } from "#game";
import { host } from "#host";
import { globals } from "../../../../main/globals";
import { settings } from "../../../../settings";

/** From this rating on, the player is also asked for a review in the store. */
const MIN_REVIEW_STARS = 4;

export class GoogleGradeView extends windowOf("GoogleGrade/GoogleGradeView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;

  override _initUI() {
    const { blackBg, win } = this.ui;
    const { btn_submit, lbl_desc } = win.ui;
    const { GoogleGrade_Desc1, GoogleGrade_Desc2 } = DynamicConfigData.Desc;
    lbl_desc.text = GoogleGrade_Desc2;
    blackBg.addClickListener(() => RollTips.show(GoogleGrade_Desc1));
    btn_submit.addClickListener(() => this.submit());
    this.rate(0);
  }

  /** If the window closes before it was visible, the player is asked again later. */
  override _exit() {
    if (this.inited) ModelManager.GoogleGradeModel.markClosed();
  }

  /**
   * Lights the stars up to the chosen one: 3 lights the first three, and 0, the initial state,
   * lights none. `submit` takes 0 as not rated yet.
   */
  private rate(stars: number) {
    this.setPages({ c1: stars });
    this.ui.win.ui.list_star.fill([1, 2, 3, 4, 5], (star, value) => {
      star.setPages({ lit: value <= stars ? "yes" : "no" });
      star.addClickListener(() => this.rate(value));
    });
  }

  private submit() {
    const stars = Number(this.pageOf("c1"));
    if (stars === 0) return RollTips.show(DynamicConfigData.Desc.GoogleGrade_Desc0);
    // False while an earlier request is pending, which keeps a second tap from opening the store
    // again.
    const isFirst = ModelManager.GoogleGradeModel.reqGetReward(this.whileOpen(() => this.closeView()));
    // A listing for the current language has priority over the default one.
    const { [globals.__LANGUAGE__]: own, default: usual } = settings.storeListings;
    if (isFirst && stars >= MIN_REVIEW_STARS) host.openAddress(own ?? usual);
  }
}
