/*
 * Shows the worn pieces by slot and raises the level of one slot or of several at once. The
 * selected slot is the only state kept here; everything else is read from the model at each
 * redraw, so the update event is enough to refresh the page. Both buttons end in strengthen, which
 * looks at the price before it sends a request.
 */
import {
  AttrRow,
  BindManager,
  DynamicConfigData,
  EQUIP_SLOTS,
  type GodEquipHole,
  ModelManager,
  playEffect,
  RollTips,
  tabPageOf,
} from "#game";
import { listedAttributes } from "../../Equip/pieceDisplay";
import { pieceCode, pieceRow, pieceValues } from "../magicPieces";

/** Sent instead of a slot's number. */
const ALL = 0;

/** Strengthens the slots, not the pieces in them. */
export class MagicEquipDisposeStrengthenView extends tabPageOf("MagicEquip/MagicEquipDisposeStrengthenView") {
  private readonly model = ModelManager.MagicEquipModel;
  private selectType?: number;

  private get selected() {
    return this.model.getWearEquipByType(this.selectType ?? 0);
  }

  private get upgradablePieces() {
    return this.model.worn.filter((piece) => this.model.nextLevelOf(piece));
  }

  /** "Strengthen all" begins with it. */
  private get lowest() {
    // The filter has made a new array, so sorting in place leaves the model's list alone. A
    // missing level counts as 0: of levels 3, none and 1, the piece without one comes first.
    return this.upgradablePieces.sort((a, b) => (a.strengthenLv ?? 0) - (b.strengthenLv ?? 0)).at(0);
  }

  /**
   * Undefined without a piece and also at the highest level; strengthen relies on this to tell
   * that nothing can be raised.
   */
  private priceOf(piece?: GodEquipHole) {
    return piece && this.model.nextLevelOf(piece)?.cost[0];
  }

  override _initUI() {
    const { btn_help, btnStrengthen, btnAutoStrengthen } = this.ui;
    for (const slot of EQUIP_SLOTS) {
      const cell = this.cellOf(slot);
      cell.setEquipType(slot, true);
      // On an empty slot, the cell opens the list of pieces that fit it.
      cell.setClickFunc(() => {
        if (!cell.equipData) return false;
        this.selectType = slot;
        this.redraw();
        return true;
      });
    }
    btn_help.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.GodEquip_Help2, btn_help));
    btnStrengthen.addClickListener(() => this.clickStrengthen());
    btnAutoStrengthen.addSingleTapListener(() => this.clickAutoStrengthen());
    this.redraw();
  }

  override _onActived() {
    this.redraw();
  }

  Event_GodEquip_UpdateInfo() {
    this.redraw();
  }

  /**
   * Cell 0 belongs to no slot: showSlot uses it to preview the selected piece.
   */
  private cellOf(slot: (typeof EQUIP_SLOTS)[number] | 0) {
    return BindManager.bindMagicEquipItemCell(this.ui[`equipItem${slot}`]);
  }

  private redraw() {
    const { model, upgradablePieces } = this;
    // A selection that still holds a piece is kept. Otherwise the first piece that can rise is
    // taken, then the first worn one; with nothing worn it stays undefined and the page shows
    // "none".
    if (!this.selected) this.selectType = (upgradablePieces.at(0) ?? model.worn.at(0))?.type;
    for (const slot of EQUIP_SLOTS) {
      this.cellOf(slot).setWearData(model.getWearEquipByType(slot));
      this.cellOf(slot).setSelected(slot === this.selectType);
    }
    this.ui.btnAutoStrengthen.grayed = upgradablePieces.length === 0;
    const piece = this.selected;
    this.setPages({ dataCtrl: piece ? "chosen" : "none" });
    if (piece) this.showSlot(piece);
  }

  private showSlot(piece: GodEquipHole) {
    const { model, ui } = this;
    const { Desc } = DynamicConfigData;
    const next = model.nextLevelOf(piece);
    const level = next?.level ?? piece.strengthenLv;
    this.setPages({ isMaxLevel: next ? "no" : "yes" });
    // A copy carries the previewed level, so the model's piece keeps its real one.
    this.cellOf(0).setWearData({ ...piece, strengthenLv: level });
    ui.txt_name.text = pieceRow(piece)?.name ?? "";
    ui.level.text = next ? next.level + Desc.common_level_1 : Desc.common_maxlevel;
    ui.btnStrengthen.visible = !!next;
    BindManager.bindCompletionSeal(ui.seal).setData(!next, piece.type);
    // Once this slot has its highest level, show the price of the one that "strengthen all" would raise next.
    const price = this.priceOf(next ? piece : this.lowest);
    BindManager.bindCostRow(ui.cost).setData(price && [price]);
    AttrRow.fill(
      ui.list_attr,
      listedAttributes(pieceValues(piece), "baseAttr").map(({ id, value }) => {
        // With a value of 100 and additions of 20 now and 30 at the next level, the row shows 120
        // and 130. At the highest level both are equal.
        const at = (level?: number) => value + model.getEquipStrengthenAddition(pieceCode(piece), level, id);
        return { id, value: at(piece.strengthenLv), next: at(level) };
      }),
    );
  }

  private clickStrengthen() {
    const piece = this.selected;
    if (piece) this.strengthen(piece.type, piece);
  }

  private clickAutoStrengthen() {
    this.strengthen(ALL, this.lowest);
  }

  private strengthen(slot: number, first?: GodEquipHole) {
    // For "strengthen all" this is the price of the lowest piece's next level, not the sum for
    // every slot.
    const price = this.priceOf(first);
    if (!price) RollTips.show(DynamicConfigData.Desc.common_maxlevel);
    else if (ModelManager.PlayerModel.checkCostEnough(price))
      this.model.reqStrengthen(
        slot,
        this.whileOpen(() => {
          this.play("strengthenSuccess");
          playEffect(this.ui.effect, "Spine/UI/tujian_texiao", "animation1");
        }),
      );
  }
}
