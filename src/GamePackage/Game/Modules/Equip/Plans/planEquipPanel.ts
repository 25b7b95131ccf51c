/*
 * Shows the pieces of one loadout in their slots, with a placeholder icon where a piece is
 * missing. The owner sets `equipSquadId` first and then calls `updateInfo`, which reads the pieces
 * for that id anew.
 */
import { BindManager, binderOf, EQUIP_SLOTS, ModelManager, PathConfiger } from "#game";

export class planEquipPanel extends binderOf("EquipPlan/planEquipPanel") {
  equipSquadId = 1;

  override _initUI() {
    for (const type of EQUIP_SLOTS)
      this.ui[`equip${type}`].ui.default.url = PathConfiger.getEquipItemDefIcon(type);
  }

  updateInfo() {
    for (const type of EQUIP_SLOTS) {
      const { itemCell, default: placeholder } = this.ui[`equip${type}`].ui;
      const piece = ModelManager.EquipModel.getPlanEquipByType(this.equipSquadId, type);
      const cell = BindManager.bindEquipItemCell(itemCell);
      cell.setWearData(piece);
      if (piece) cell.setAppearenceIcon();
      // Cell and placeholder are both set each time, because the same panel is reused when another
      // loadout is picked.
      itemCell.visible = Boolean(piece);
      placeholder.visible = !piece;
    }
  }
}
