/*
 * Fills a list with the event's gift packs and the purchases left for each, and hands a purchase
 * to GiftModel. The list is drawn on opening and again whenever `FlopShopView_update` is called.
 */
import { LayerDepth } from "#core";
import { ActivityType, eventWindowOf, ModelManager, showEventPack, showPackPicture } from "#game";

/** Packs with tokens. */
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
    this.ui.win.ui.list_gift.fill(this.flop.gifts, (row, gift, index) => {
      const left = Math.max(0, gift.limit - this.flop.getGiftBuyTimes(gift.id));
      // The name can hold a backslash and an n as two characters, which become a real line break
      // here.
      showEventPack(row, { ...gift, name: gift.name.replace("\\n", "\n") }, left, {
        buy: () => ModelManager.GiftModel.buy(gift, left),
      });
      showPackPicture(row, gift, index === 0);
    });
  }
}
