/*
 * Shows one gift as a card with its contents, price, figure and buy button. `setGiftType` or
 * `offerAdCard` picks the gift from `GiftModel` and hands it to `setData`, which fills the card;
 * the button passes the purchase back to `GiftModel.buy`. A caller that uses `setData` directly
 * has to set `actType` first, because purchases are counted under it.
 */
import { ActivityType, binderOf, ModelManager, MoneyUtil, showFigure } from "#game";
import type { ShownGift } from "./GiftOffers";
import { fillContents, setFloating, showGiftCard } from "./giftDisplay";

declare global {
  interface Binders {
    GiftPanel: GiftPanel;
  }
}

const HOT = 1;
const FIGURE = { x: 0, y: -66, scale: 0.5 };

export class GiftPanel extends binderOf("UIPublic/GiftPanel") {
  /** Its purchases count towards the gift's limit. */
  actType?: ActivityType;

  /** `grade`: id of the privilege card or its grade, for `ActivityType.Privilege`. */
  setGiftType(type: ActivityType, grade = 0) {
    const { GiftModel } = ModelManager;
    this.actType = type;
    // Privilege gifts are looked up by `grade`; for other types the gift with the highest id is
    // shown.
    const gift =
      type === ActivityType.Privilege
        ? GiftModel.getGiftConfigByType(type)?.[grade]
        : GiftModel.giftsOf(type).at(-1);
    if (gift) this.setData(gift);
  }

  /** In windows with a video button. Returns whether the card can be bought. */
  offerAdCard() {
    const { GiftModel, PrivilegeModel } = ModelManager;
    const card = PrivilegeModel.getAdType();
    this.setGiftType(ActivityType.Privilege, card);
    return !GiftModel.hasBuyIngoreAdGift() && PrivilegeModel.isCardOpen(card);
  }

  setData(gift: ShownGift) {
    const { ui } = this;
    const { reward, limit } = gift;
    const bought = ModelManager.GiftModel.timesBought(this.actType, gift.id);
    this.setPages({
      isLock: bought > 0 && bought >= limit ? "soldOut" : "open",
      newCtrl: gift.isNew ? "yes" : "no",
      hotCtrl: gift.tag === HOT ? "hot" : "usual",
      styleCtrl: reward.length < 4 ? "few" : reward.length === 4 ? "four" : "many",
    });
    showGiftCard(ui, gift);
    const [figure] = gift.specAction;
    showFigure(ui.effectLoader, figure && `Spine/${figure}`, FIGURE.scale)?.setPosition(FIGURE.x, FIGURE.y);
    if (this.view) setFloating(this.view, gift.float);
    ui.txt_name.text = gift.name;
    ui.txt_desc.text = gift.desc;
    ui.txt_extras.text = gift.extras;
    fillContents(ui.list_reward1, reward);
    ui.btn_buy.text = MoneyUtil.labelOf(gift);
    // `bought` is the count at the time of this call, so the card needs `setData` again after a
    // purchase.
    ui.btn_buy.addClickListener(() => ModelManager.GiftModel.buy(gift, limit - bought));
  }

  setScaleIndex(scaleCtrl = 0) {
    this.setPages({ scaleCtrl });
  }

  /** `delay`: seconds. */
  playEffect(delay: number) {
    this.setVisible(false);
    this.scheduleOnce(this.enter, delay);
  }

  /**
   * An arrow function, so that `this` is still the panel when the scheduler calls it.
   */
  private readonly enter = () => {
    this.setVisible(true);
    this.play("t1");
  };
}
