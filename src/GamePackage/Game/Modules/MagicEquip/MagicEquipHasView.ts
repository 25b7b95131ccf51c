/*
 * Lets the player choose an unworn piece for the slot in `equipType`. While the window is active,
 * a change in the bag redraws the list, and a tap on a piece replaces the window with the
 * comparison. If the slot has no unworn pieces, the content is hidden and the player is sent on to
 * the summon screen or, if the summon item is lacking, to the window for missing items. A normal
 * close leads back to the details of the piece in `_args`, if one was passed.
 */
import { ViewManager } from "#core";
import {
  DynamicConfigData,
  GameResType,
  type GodEquipHole,
  heightOfRows,
  ModelManager,
  ModuleId,
  ModuleUtil,
  resizeToFitPart,
} from "#game";
import { choiceWindowOf } from "./ChoiceWindow";
import { fillEquipmentList } from "./fillEquipmentList";
import { type FromTips, returnToTips } from "./MagicEquipNewTipsView";
import { slotName } from "./magicPieces";

const PER_ROW = 4;
const MAX_ROWS = 5;

/** Unworn pieces for one slot. If there are none, shows where to get some. */
export class MagicEquipHasView extends choiceWindowOf("MagicEquip/MagicEquipHasView") {
  declare _args: FromTips & { equipType?: number };

  override _initUI() {
    this.ui.win.ui.list_equip.isAsyncInit = false;
    this.redraw();
  }

  override _onActived() {
    this.redraw();
  }

  pack_GodEquip_change() {
    if (this._isActive) this.redraw();
  }

  override closeView() {
    super.closeView();
    returnToTips(this._args);
  }

  private redraw() {
    const { model } = this;
    const { win } = this.ui;
    const { equipType = 0 } = this._args;
    const pieces = model.getEquipTempList(equipType, true);
    win.visible = pieces.length > 0;
    // May run inside `_initUI`, so leaving is put off instead of closing the window during its own
    // setup.
    if (!win.visible) return this.scheduleOnce(this.whileOpen(() => this.pointToSummon()));
    win.ui.frame.text = slotName(equipType);
    // `places` completes the last row: 5 pieces get 4 * ceil(5 / 4) = 8 places.
    fillEquipmentList(win.ui.list_equip, pieces, {
      mark: (cell, piece) => cell.setUpGrade(model.isBetter(piece)),
      tap: (piece) => this.choose(piece),
      places: PER_ROW * Math.ceil(pieces.length / PER_ROW),
    });
    resizeToFitPart(win, win.ui.list_equip, heightOfRows(win.ui.list_equip, PER_ROW, MAX_ROWS));
  }

  private pointToSummon() {
    // The inherited close skips `returnToTips`, which would open the details next to the following
    // window.
    super.closeView();
    const ticket = {
      type: GameResType.Item,
      code: DynamicConfigData.t_SummonConst[0].GodEquipSummonCost,
      amount: 1,
    };
    if (ModelManager.PlayerModel.canPay([ticket])) ModuleUtil.openModule(ModuleId.Summon_GodEquip);
    else ViewManager.open("ItemNotEnoughView", ticket);
  }

  private choose(equipTempData: GodEquipHole) {
    super.closeView();
    ViewManager.open("MagicEquipComparisonView", { equipTempData });
  }
}
