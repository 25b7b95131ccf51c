/*
 * Shows the icon and the shortened amount of a single currency, and its OK button leads back to
 * the entry window of the dungeon given in the arguments.
 */
import { ViewManager } from "#core";
import { type BigNumLike, GameResType, ItemConfiger, MathUtil } from "#game";
import { resultWindowOf } from "../Battle/ResultWindow";

/** For a dungeon that pays one currency. Nothing opens this window. */
export class CopyResultView extends resultWindowOf("Copy/CopyResultView") {
  declare _args: { copyId: number; moneyCode: number; moneyAmount: BigNumLike };

  override _initUI() {
    const { frame, rewardIcon, txt_num, btn_ok } = this.ui;
    const { copyId: id, moneyCode, moneyAmount } = this._args;
    rewardIcon.url = ItemConfiger.getItemIconByCode(moneyCode, GameResType.Money);
    txt_num.text = MathUtil.toShortBigStr(moneyAmount);
    // The way back hangs on this button, whereas `CopyRewardView` puts it in `closeView`.
    btn_ok.addClickListener(() => {
      this.closeView();
      ViewManager.open("CopyEnterView", { id });
    });
    this.playOutcome(frame);
  }
}
