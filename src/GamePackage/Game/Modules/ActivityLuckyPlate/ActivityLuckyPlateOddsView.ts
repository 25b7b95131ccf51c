import { LayerDepth } from "#core";
import { eventWindowOf, ItemConfiger, OddsWin } from "#game";
import type { ActivityLuckyPlateModel } from "./ActivityLuckyPlateModel";

export class ActivityLuckyPlateOddsView extends eventWindowOf(
  "ActivityLuckyPlate/ActivityLuckyPlateOddsView",
) {
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = "ActivityLuckyPlateView";
  declare model: ActivityLuckyPlateModel;
  private oddsWin?: OddsWin;

  override _initUI() {
    this.oddsWin = new OddsWin(this, this.ui.odds);
    this.oddsWin.initVm();
    this.oddsWin.refreshList();
  }

  getData() {
    return this.model.getConfigs().map(({ odds, reward: [prize] }) => ({
      itemName: ItemConfiger.getItemNameByCode(prize.code, prize.type),
      prize,
      odds: `${(odds / 100).toFixed(2)}%`,
    }));
  }

  override _exit() {
    this.oddsWin?.exit();
  }
}
