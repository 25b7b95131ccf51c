/*
 * Shows one row per upgraded piece, with its old and new value, and then fits the window to the
 * number of rows. The rows come straight from `_args`, and the window sends no requests.
 */
import { LayerDepth } from "#core";
import { BindManager, heightOfRows, ModelManager, resizeToFitPart, showStaggered, windowOf } from "#game";

const PER_ROW = 4;
const MAX_ROWS = 4;

/** Result of upgrading several pieces at once. Only patch scripts open this window. */
export class EquipBatchSuccessView extends windowOf("Equip/EquipBatchSuccessView") {
  /** `id`: equipment code. */
  declare _args: { id: number; old: number | string; new: number | string }[];
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { win } = this.ui;
    const { list_equip, btn_ok } = win.ui;
    btn_ok.addClickListener(() => this.closeView());
    list_equip.isAsyncInit = false;
    list_equip.fill(Array.from(this._args), (row, entry, index) => {
      const cell = BindManager.bindItemCell(row.ui.itemCell);
      // A code without a row in `t_Equip` is itself used as the item code, so the cell still gets
      // one.
      cell.setData(ModelManager.EquipModel.getEquipConfigById(entry.id)?.itemId ?? entry.id);
      cell.setNoAmount(true);
      cell.setEffectShow(false);
      row.ui.txt_old.text = `${entry.old}`;
      row.ui.txt_new.text = `${entry.new}`;
      showStaggered(this, row, index);
    });
    resizeToFitPart(win, list_equip, heightOfRows(list_equip, PER_ROW, MAX_ROWS));
  }
}
