/*
 * Fills the magic equipment panel of the main screen and marks its slots red. `_initUI` registers
 * the dots, prepares the cells and draws if the data is already there; later events go through the
 * inherited `refresh`, which may wait for a window to close before it calls `drawSlots`. Unlock
 * events only touch the cells' type and silhouettes, not the worn pieces.
 */
import {
  AppearanceType,
  BindManager,
  EQUIP_SLOTS,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
} from "#game";
import type { Part } from "#uikit";
import { WornSlotsPanel } from "./WornSlotsPanel";

declare global {
  interface Binders {
    MainUIMagicEquipPanel: MainUIMagicEquipPanel;
  }
}

/**
 * `as const` keeps the literal type, so that the key is checked against the known red dots; slot 3
 * gives `M_MagicEquipItem3`.
 */
const redKeyOf = (slot: number) => `M_MagicEquipItem${slot}` as const;

/** The player can switch between this panel and the normal equipment. */
export class MainUIMagicEquipPanel extends WornSlotsPanel {
  declare view: Part<"MainUI/MainUIMagicEquipPanel">;

  override get ui() {
    return this.view.ui;
  }

  override _initUI() {
    for (const type of EQUIP_SLOTS) this.registerSlot(redKeyOf(type), this.ui[`equip${type}`].ui.img_red);
    this.module_open();
    RedManager.addMap("M_MagicEquip", EQUIP_SLOTS.map(redKeyOf));
    // The login data may have arrived before the main screen was built.
    if (ModelManager.MagicEquipModel.hasLoginData) this.refresh();
  }

  /**
   * The module may have been closed when `_initUI` asked, so the silhouettes are set again.
   */
  ModuleOpen_CheckFinish() {
    this.module_open();
  }

  /** The silhouettes in empty slots are only loaded once magic equipment is unlocked. */
  module_open() {
    const isOpen = ModuleUtil.isOpen(ModuleId.GodEquip.id);
    for (const type of EQUIP_SLOTS)
      BindManager.bindMagicEquipItemCell(this.ui[`equip${type}`].ui.itemCell).setEquipType(type, isOpen);
  }

  Event_GodEquip_UpdateInfo() {
    this.refresh();
  }

  /**
   * Other kinds of appearance, or a missing kind, cause no redraw.
   */
  Appearance_UpdateView(_event: string, kind?: AppearanceType) {
    if (kind === AppearanceType.GodEquip1) this.refresh();
  }

  protected areSlotsVisible() {
    return this.view.visible;
  }

  protected drawSlots(isFirst: boolean) {
    for (const type of EQUIP_SLOTS) {
      const slot = this.ui[`equip${type}`];
      const cell = BindManager.bindMagicEquipItemCell(slot.ui.itemCell);
      const piece = ModelManager.MagicEquipModel.getWearEquipByType(type);
      // Compares by uuid with what the cell showed until now, so `setWearData` must come after it.
      // The same piece with new values is redrawn without an effect.
      if (!isFirst && piece && piece.itemData.getUuid() !== cell.equipData?.itemData.getUuid()) {
        this.flash(this.ui.wearEffect, slot);
        slot.play("worn");
      }
      cell.setWearData(piece);
    }
  }
}
