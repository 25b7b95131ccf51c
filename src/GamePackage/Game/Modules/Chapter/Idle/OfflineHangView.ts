/*
 * Shows the player the income from the time away and lets them claim it. The income is shown first
 * from the model's stored reply, if there is one, and then again from a fresh request. Claiming
 * sets a flag that `leave` reads, so that closing without a claim can bring up a note.
 */
import { ViewManager } from "#core";
import { DynamicConfigData, ModelManager, RollTips } from "#game";
import type { OfflineIncome } from "../ChapterModel";
import { IdleWindow } from "./IdleWindow";

/** Shown when the player returns. Other windows that open after login wait until it is closed. */
export class OfflineHangView extends IdleWindow {
  override _bgClose = false;
  protected override backgroundPath = "UI/Chapter/offline.png";
  private hasAskedForIncome = false;

  override _initUI() {
    const { offlineHang_title, offlineHang_time_tips } = DynamicConfigData.Desc;
    this.parts.frame.text = offlineHang_title;
    this.parts.text_timeTitle.text = offlineHang_time_tips;
    this.parts.scene.url = this.backgroundPath;
    super._initUI();
  }

  protected override leave() {
    if (!this.hasAskedForIncome && ViewManager.hadEnterGame)
      RollTips.showAtFoot(DynamicConfigData.Desc.offlineHang_kept);
    ModelManager.GiftModel.checkRecharge();
  }

  protected override get help() {
    return DynamicConfigData.Desc.offlineHang_desc;
  }

  protected get rate() {
    return this.model.getChapterOfflineCoinIncome(this.model.ChapterId);
  }

  /** The income may have increased since the last reply. */
  protected getShowReward() {
    const { model } = this;
    const show = ({ offlineRewards, ...currencies }: OfflineIncome) => {
      this.showIncome({ ...currencies, items: offlineRewards });
      // The time shown stops at the limit: with an `idleLimit` of 100, 130 seconds away are shown
      // as 100.
      this.showTime(Math.min(model.offlineSeconds, model.idleLimit));
    };
    if (model.offlineIncome) show(model.offlineIncome);
    model.reqOfflineIncome(this.whileOpen(show));
  }

  protected receiveReward() {
    // Set before the request is sent, so that closing the window while the reply is pending
    // doesn't show the note of `leave`.
    this.hasAskedForIncome = true;
    this.askToSubscribe();
    this.model.reqReceiveOfflineIncome(({ offineRewards, ...currencies }) =>
      this.showPaidIncome({ ...currencies, items: offineRewards }),
    );
  }
}
