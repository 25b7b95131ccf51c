/*
 * Reveals the reward of a trial one cell after another, beside the stage and the damage that the
 * caller passes in. A `Reveal` paces the cells from `_initUI` until `_exit`. Closing the window
 * leads back to the trial's entry window.
 */
import { ViewManager } from "#core";
import { type BigNumLike, BigNumUtil, CopyType, Reveal, type RewardEntry, showRewardCell } from "#game";
import { resultWindowOf } from "../Battle/ResultWindow";

/** The trial dungeon's reward, stage and damage. */
export class CopyRewardView extends resultWindowOf("Copy/CopyRewardView") {
  declare _args: { reward: readonly RewardEntry[]; boxNum: number; hpNum: BigNumLike };

  private reveal?: Reveal;

  override _initUI() {
    const { frame, txt_boxNum, txt_num, list_reward, btn_ok } = this.ui;
    const { reward, boxNum, hpNum } = this._args;
    txt_boxNum.text = `${boxNum}`;
    txt_num.text = BigNumUtil.bigToStr(hpNum);
    btn_ok.addClickListener(() => this.closeView());
    const reveal = (this.reveal = new Reveal(list_reward));
    reveal.start(reward.length, () =>
      list_reward.fill(reward, (cell, entry, index) => {
        const popUp = showRewardCell(cell, entry);
        // Scrolls first, so that the cell is in view when it pops up.
        reveal.cell(cell, index, () => {
          list_reward.scrollToView(index);
          popUp();
        });
      }),
    );
    this.playOutcome(frame);
  }

  override closeView() {
    super.closeView();
    // Without this check, leaving all windows would open a new one on the way out.
    if (!ViewManager.isLeavingAll) ViewManager.open("CopyTrialEnterView", { id: CopyType.Copy4 });
  }

  override _exit() {
    this.reveal?.stop();
  }
}
