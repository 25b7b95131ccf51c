import { LayerDepth } from "#core";
import { ActivityType, drawPack, eventWindowOf, ModelManager } from "#game";

/** Packs with more cards to turn. */
export class FlopShopView extends eventWindowOf("Flop/FlopShopView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly flop = ModelManager.FlopModel;

  override get shownType() {
    return ActivityType.Flop;
  }

  override _initUI() {
    const { bgLoader, btn_close } = this.ui.win.ui;
    bgLoader.url = "UI/Activity/Info/rankActivityBg.png";
    btn_close.addClickListener(() => this.closeView());
    this.FlopShopView_update();
  }

  FlopShopView_update() {
    const leftOf = ({ id, limit }: { id: number; limit: number }) =>
      Math.max(0, limit - this.flop.getGiftBuyTimes(id));
    const isSoldOut = (gift: { id: number; limit: number }) => Number(leftOf(gift) === 0);
    const gifts = this.flop.gifts.toSorted((a, b) => isSoldOut(a) - isSoldOut(b) || a.sort - b.sort);
    this.ui.win.ui.list_gift.fill(gifts, (row, gift) => {
      const left = leftOf(gift);
      drawPack(row, { ...gift, name: gift.name.replace("\\n", "\n") }, left, {
        buy: () => ModelManager.GiftModel.buy(gift, left),
      });
    });
  }
}
