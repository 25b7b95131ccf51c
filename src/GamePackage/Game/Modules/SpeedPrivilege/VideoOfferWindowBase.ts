import { LayerDepth } from "#core";
import { ActivityType, BindManager, ModelManager, PrivilegeCardType, windowOf } from "#game";
import { SDKUtil } from "#login";

/** Base of windows that offer something for a video, and a privilege card below it. */
export abstract class VideoOfferWindowBase extends windowOf("SpeedPrivilege/SpeedPrivilegeView") {
  override _rootDepth = LayerDepth.PopWindow;

  protected abstract updateGiftUI(): void;

  SpeedPrivilege_change() {
    this.updateGiftUI();
  }

  /** Updates the offer, because the battle speed-up may end while the window is open. */
  Battle_Speed_Change() {
    this.updateGiftUI();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateGiftUI();
  }

  /** The privilege card that removes videos; undefined if the player already skips them. */
  protected get adCard() {
    return ModelManager.GiftModel.hasBuyIngoreAdGift() ? undefined : ModelManager.PrivilegeModel.getAdType();
  }

  /** Offers the privilege card of this grade. Hides the offer if there is none, or if the card can't be bought yet. */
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
