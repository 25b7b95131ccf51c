import { LayerDepth } from "#core";
import { BindManager, eventWindowOf, ItemConfiger } from "#game";
import type { ActivityLuckyPlateModel } from "./ActivityLuckyPlateModel";

/** Each prize lies in its place on the wheel. */
export class ActivityLuckyPlateOddsView extends eventWindowOf(
  "ActivityLuckyPlate/ActivityLuckyPlateOddsView",
) {
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = "ActivityLuckyPlateView";
  declare model: ActivityLuckyPlateModel;

  override _initUI() {
    const { frame, wheel } = this.ui;
    const { loader_bg } = frame.ui.view.ui;
    loader_bg.url = "UI/ActivityLuckyPlate/bg.jpg";
    loader_bg.y = -330;
    for (const [i, { odds, reward }] of this.model.getConfigs().entries()) {
      const { itemCell, txt_item_name, txt_odds } = wheel.ui[`prize${i}` as "prize0"].ui;
      const [prize] = reward;
      BindManager.bindItemCell(itemCell).setEntry(prize);
      txt_item_name.text = ItemConfiger.getItemNameByCode(prize.code, prize.type);
      txt_odds.text = `${(odds / 100).toFixed(2)}%`;
    }
  }
}
