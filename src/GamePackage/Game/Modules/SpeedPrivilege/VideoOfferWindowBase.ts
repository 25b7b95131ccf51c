import { LayerDepth } from "#core";
import { ActivityType, BindManager, ModelManager, PrivilegeCardType, windowOf } from "#game";
import { SDKUtil } from "#login";

/** Offers something for a video, and a privilege card below it. */
export abstract class VideoOfferWindowBase extends windowOf("SpeedPrivilege/SpeedPrivilegeView") {
  override _rootDepth = LayerDepth.PopWindow;

  protected abstract updateGiftUI(): void;

  SpeedPrivilege_change() {
    this.updateGiftUI();
  }

  /** The speed-up may end while the window is open. */
  Battle_Speed_Change() {
    this.updateGiftUI();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateGiftUI();
  }

  /** The card that gives the rewards of videos without watching; undefined if the player already gets them that way. */
  protected get adCard() {
    return ModelManager.GiftModel.hasBuyIngoreAdGift() ? undefined : ModelManager.PrivilegeModel.getAdType();
  }

  protected offerCard(grade?: number) {
    const { GiftModel, PrivilegeModel } = ModelManager;
    const gift = grade && !SDKUtil.isIosReview() ? PrivilegeModel.giftOf(grade) : undefined;
    const isOffered = gift && GiftModel.isGiftOpened(gift);
    this.setPages({ buy: isOffered ? "card" : "none" });
    if (!isOffered) return;
    const panel = BindManager.bindGiftPanel(this.ui.buyCmp);
    panel.setGiftType(ActivityType.Privilege, grade);
    panel.setScaleIndex(grade === PrivilegeCardType.k_Ad || grade === PrivilegeCardType.k_Reward ? 0 : 1);
  }
}
