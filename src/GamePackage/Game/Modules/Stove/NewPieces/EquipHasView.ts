import { ViewManager } from "#core";
import { BindManager, type EquipRecord, heightOfRows, ModelManager, resizeToFitPart } from "#game";
import { pendingEquipWindowOf } from "./PendingEquipWindow";

const PER_ROW = 4;
const MAX_ROWS = 5;

/** Undecided pieces of equipment from one production batch. The player opens one to compare it, or sells them all. */
export class EquipHasView extends pendingEquipWindowOf("Equip/EquipHasView") {
  private equipTempList: EquipRecord[] = [];

  override _initUI() {
    this.ui.win.ui.list_equip.isAsyncInit = false;
    this.onDecision(this.ui.win.ui.btn_Sell, () => this.sellAll());
    this.redraw();
  }

  override _onActived() {
    this.redraw();
  }

  equip_change() {
    if (this._isActive) this.redraw();
  }

  private redraw() {
    const { model, ui } = this;
    const { list_equip, btn_Sell } = ui.win.ui;
    this.equipTempList = model.getFirstBatch();
    // Wait for the next frame, because another window may still be closing: that makes this one visible again, and
    // calls this method.
    if (this.equipTempList.length === 0)
      return this.scheduleOnce(() => model.hasEquipTemp() || this.closeView());
    this.setPages({ filter: ModelManager.StoveModel.isFilterLow ? "low" : "fine" });
    list_equip.fill(this.equipTempList, (row, piece) => {
      const cell = BindManager.bindEquipItemCell(row.ui.itemCell);
      cell.setWearData(piece);
      cell.setClickable(false);
      cell.setUpGrade(model.isBetter(piece));
      row.addClickListener(() => ViewManager.open("EquipComparisonView", { equipTempData: piece }));
    });
    btn_Sell.setPages({ advised: this.equipTempList.some((piece) => model.isBetter(piece)) ? "no" : "yes" });
    resizeToFitPart(ui.win, list_equip, heightOfRows(list_equip, PER_ROW, MAX_ROWS));
  }

  private sellAll() {
    const uuids = this.equipTempList.map(({ uuid }) => uuid);
    const sell = () => {
      this.model.reqSell(uuids);
      this.closeView();
    };
    if (!this.model.checkEquipBetter(uuids, sell)) sell();
  }
}
