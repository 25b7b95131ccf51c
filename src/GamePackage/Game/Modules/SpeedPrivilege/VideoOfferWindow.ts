import { LayerDepth } from "#core";
import { ActivityType, BindManager, ModelManager, PrivilegeCardType, windowOf } from "#game";
import { SDKUtil } from "#login";

/** Base of the windows that give something for a video, and below it offer a card. */
export abstract class VideoOfferWindow extends windowOf("SpeedPrivilege/SpeedPrivilegeView") {
  override _rootDepth = LayerDepth.PopWindow;

  protected abstract updateGiftUI(): void;

  SpeedPrivilege_change() {
    this.updateGiftUI();
  }

  /** The faster fights may end while it is open. */
  Battle_Speed_Change() {
    this.updateGiftUI();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateGiftUI();
  }

  /** The card that spares the videos, unless the player skips them already. */
  protected get adCard() {
    return ModelManager.GiftModel.hasBuyIngoreAdGift() ? undefined : ModelManager.PrivilegeModel.getAdType();
  }

  /** A card by its grade, or none. Before the cards are sold there is none either. */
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
