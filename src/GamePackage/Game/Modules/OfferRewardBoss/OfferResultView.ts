/*
 * Shows the damage, the rank and whether this was the player's best today, all taken from the
 * arguments the window is opened with, not from the model.
 */
import { LayerDepth } from "#core";
import { BigNumUtil, DynamicConfigData } from "#game";
import { resultWindowOf } from "../Battle/ResultWindow";

/** `isUp`: the player's best today. */
export class OfferResultView extends resultWindowOf("OfferRewardBoss/OfferResultView") {
  /**
   * Declared without creating a field, which could overwrite the value held by the base class.
   */
  declare _args: { hurt: number; rank: number; isUp: boolean };
  override _rootDepth = LayerDepth.Window;

  override _initUI() {
    const { frame, txthurt, txtrank, txttip, updown, btn_ok } = this.ui;
    const { hurt, rank, isUp } = this._args;
    txthurt.text = BigNumUtil.bigToStr(hurt);
    txtrank.text = `${rank}`;
    txttip.text = isUp ? DynamicConfigData.Desc.Offer_Result_Best : "";
    updown.setPages({ stateCtrl: isUp ? "up" : "down" });
    btn_ok.addClickListener(() => this.closeView());
    this.playOutcome(frame);
  }
}
