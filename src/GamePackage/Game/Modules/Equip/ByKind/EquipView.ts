/*
 * Lets the player look through the worn and waiting pieces of one kind and put one on.
 * `equip_change` does all the drawing: it runs on opening, when the equipment or the pack changes,
 * and after a tap that chooses a piece. The choice is kept in `chosen` between those runs. A quick
 * second tap on the same piece opens `EquipInfoView` instead of redrawing.
 */
import { LayerDepth, ViewManager } from "#core";
import { monotonicNow } from "#engine";
import {
  AttrRow,
  BindManager,
  DynamicConfigData,
  EQUIP_SLOTS,
  type EquipRecord,
  EquipType,
  heightOfRows,
  ModelManager,
  ModuleId,
  ModuleUtil,
  resizeToFitPart,
  windowOf,
} from "#game";
import { listedAttributes, showPieceHead } from "../pieceDisplay";
import { EquipKind } from "./equipmentDetailsViews";

const PER_ROW = 5;
const MAX_ROWS = 3;
const DOUBLE_TAP_MS = 500;

export class EquipView extends windowOf("Equip/EquipView") {
  declare _args: { type?: EquipKind };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.EquipModel;
  private chosen?: EquipRecord;
  private chosenAt = 0;

  private get kind() {
    return this._args.type ?? EquipKind.Attack;
  }

  override _initUI() {
    const { frame, list_equip, btn_equip, btn_getEquip } = this.ui.win.ui;
    const { Desc } = DynamicConfigData;
    this.play("Equip_show");
    // Pages count from 0 and kinds from 1, so Attack shows page 0 and Defence page 1.
    this.setPages({ typeCtrl: this.kind - 1 });
    frame.text = Desc[`equip_kind${this.kind}`];
    list_equip.isAsyncInit = false;
    btn_getEquip.text = this.kind === EquipKind.Attack ? Desc.equip_atc : Desc.equip_def;
    btn_getEquip.addClickListener(() => ModuleUtil.openModule(ModuleId.mainWindow.id));
    btn_equip.addClickListener(() => {
      if (this.chosen) this.model.reqWearByKind(this.kind, this.chosen.id, this.chosen.uuid);
    });
    this.equip_change();
  }

  pack_equip_change() {
    this.equip_change();
  }

  equip_change() {
    const { model } = this;
    const { win } = this.ui;
    const { head, list_attrs, divider, list_equip, empty, btn_equip } = win.ui;
    // The empty array makes `flatMap` drop slots in which nothing is worn.
    const worn = EQUIP_SLOTS.flatMap((slot) => model.getWearEquipByType(slot) ?? []);
    const pieces = [...worn, ...model.getEquipTempList()].filter(
      ({ type }) => (type === EquipType.Attack) === (this.kind === EquipKind.Attack),
    );
    // Found again by `uuid`, so the choice survives even if the lists now hold another object for
    // the piece. If it is gone, the first piece takes over, a worn one if there is any; an empty
    // list leaves undefined.
    const chosen = pieces.find(({ uuid }) => uuid === this.chosen?.uuid) ?? pieces.at(0);
    this.chosen = chosen;
    list_equip.fill(pieces, (row, piece) => {
      const cell = BindManager.bindEquipItemCell(row.ui.itemCell);
      cell.setWearData(piece);
      cell.setClickable(false);
      cell.setSelected(piece === chosen);
      cell.setUpGrade(model.isWaiting(piece) && model.isBetter(piece));
      row.addClickListener(() => this.onPieceTapped(piece));
    });
    resizeToFitPart(win, list_equip, heightOfRows(list_equip, PER_ROW, MAX_ROWS));
    head.visible = divider.visible = Boolean(chosen);
    empty.visible = !chosen;
    btn_equip.enabled = chosen !== undefined && model.isWaiting(chosen);
    // The parts below need a piece; with none, they have just been hidden.
    if (!chosen) return;
    showPieceHead(head, chosen);
    const attributes = [...listedAttributes(chosen, "baseAttr"), ...listedAttributes(chosen, "specialAttr")];
    // Base attributes come first, so special ones only fill what is left of the three places: with
    // two base and four special ones, one special attribute is shown.
    AttrRow.fill(list_attrs, attributes.slice(0, 3));
  }

  private onPieceTapped(piece: EquipRecord) {
    // Must be worked out before the two fields are overwritten. Taps 300 ms apart open the
    // details; after 600 ms the tap merely chooses the piece again.
    const isSecond = piece === this.chosen && monotonicNow() - this.chosenAt < DOUBLE_TAP_MS;
    this.chosen = piece;
    this.chosenAt = monotonicNow();
    if (isSecond) ViewManager.open("EquipInfoView", { type: this.kind, id: piece.id });
    else this.equip_change();
  }
}
