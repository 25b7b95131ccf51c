/*
 * Shortens a running furnace upgrade, either by payment or by watching a video. The payment path
 * starts with an item and falls back to a yes/no question about currency if the player can't pay
 * even one item. Both kinds of payment end in the same request, whose amount is computed again
 * from the seconds left when the player confirms. Dialogs that are still open when no upgrade is
 * running have to be removed with closeDialogs.
 */
import { StringUtil, ViewManager } from "#core";
import {
  Alert,
  DynamicConfigData,
  GameResType,
  GMethodUtil,
  ItemConfiger,
  itemEntry,
  KEEP_OPENER_VISIBLE,
  ModelManager,
} from "#game";

enum SpeedUpMethod {
  Video = 1,
  Payment = 2,
}

/** Items or diamonds that finish the upgrade. */
const countNeeded = (secondsOfOne: number) =>
  Math.max(1, Math.ceil(ModelManager.StoveModel.secondsLeft / secondsOfOne));

export class StoveSpeedUp {
  /** Name of the open dialog that asks whether to pay. */
  private question?: string;

  finishNow() {
    if (ModelManager.StoveModel.secondsLeft === 0) return;
    const [{ id: code, time }] = DynamicConfigData.t_FurnaceConst[0].speedUp2;
    const itemConfig = itemEntry(code, 1);
    // Asks about one item only, so the view also opens for a player who has fewer than the whole
    // upgrade needs.
    if (!ModelManager.PlayerModel.canPay([itemConfig])) return this.confirmPayment();
    ViewManager.open("UseItemView", {
      itemConfig,
      leftTime: ModelManager.StoveModel.secondsLeft,
      amount: countNeeded(time),
      // The countdown goes on while the view is open, so the chosen count is capped at what is
      // needed now. At 600 seconds per item, 1300 seconds left need 3 items, but 200 seconds later
      // 2 are enough.
      okCb(count) {
        ModelManager.StoveModel.reqSpeedUp({
          opType: SpeedUpMethod.Payment,
          ...itemConfig,
          amount: Math.min(count, countNeeded(time)),
        });
        ViewManager.close("UseItemView");
      },
      ...KEEP_OPENER_VISIBLE,
    });
  }

  private confirmPayment() {
    const { Desc, t_FurnaceConst } = DynamicConfigData;
    const [{ id: code, time }] = t_FurnaceConst[0].speedUp;
    // A function, because the price falls with the countdown: the question shows the price at
    // opening, and onYes charges the one at the answer.
    const priceNow = () => ({ type: GameResType.Money, code, amount: countNeeded(time) });
    const values = [
      GMethodUtil.getRichTextMoneyImgStr1(code, 0),
      priceNow().amount + ItemConfiger.getItemNameByCode(code),
    ];
    this.question = Alert.show({
      text: StringUtil.format(Desc.stove_upgrade_tips1, ...values),
      type: "yes_no",
      onYes() {
        const price = priceNow();
        if (ModelManager.PlayerModel.checkCostEnough(price))
          ModelManager.StoveModel.reqSpeedUp({ opType: SpeedUpMethod.Payment, ...price });
      },
    })?.[1];
  }

  byVideo() {
    const { PrivilegeModel, GiftModel } = ModelManager;
    const { stove_tip1: adDes, stove_tip2: adDesTitle } = DynamicConfigData.Desc;
    const watch = () => ModelManager.StoveModel.speedUpByVideo(SpeedUpMethod.Video);
    if (PrivilegeModel.tryOpenBuyView()) return;
    if (GiftModel.hasBuyIngoreAdGift()) watch();
    else ViewManager.open("CopyConsumeVideoView", { adUrl: "ad_act_8", adDes, adDesTitle, buyFun: watch });
  }

  /** Called while no upgrade is running. */
  closeDialogs() {
    if (this.question) Alert.close(this.question);
    for (const dialog of ["UseItemView", "CopyConsumeVideoView"] as const)
      if (ViewManager.isOpenView(dialog)) ViewManager.close(dialog);
    this.question = undefined;
  }
}
