/*
 * Fills the equipment panel of the main screen: worn pieces in the equipment slots, and side slots
 * for treasure, spirit, mount, hidden weapon and back decoration. Changes to worn pieces go
 * through the inherited `refresh`, which waits while a window covers the screen and otherwise
 * calls `drawSlots`. The side slots are drawn directly by their event handlers. What each of them
 * shows, opens and marks red comes from its `SideSlot` object, so set-up and locking run in one
 * loop.
 */
import { ViewManager } from "#core";
import {
  BindManager,
  EQUIP_SLOTS,
  type FigureSlot,
  HomeDot,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PathConfiger,
  PLACEHOLDER,
  RedManager,
  showFigureInSlot,
  showItemInSlot,
  type WornFigure,
  withHomeDotLimit,
} from "#game";
import type { Part } from "#uikit";
import { backDecoration, hiddenWeapon, mount, type SideSlot, spirit, treasure } from "./sideSlots";
import { WornSlotsPanel } from "./WornSlotsPanel";

declare global {
  interface Binders {
    MainUIEquipPanel: MainUIEquipPanel;
  }
}

const isOpen = ({ module }: SideSlot<unknown>) => ModuleUtil.isOpen(ModuleId[module].id);

export class MainUIEquipPanel extends WornSlotsPanel {
  /**
   * `declare` narrows the inherited type without creating a field, which could overwrite the view
   * that the base class holds.
   */
  declare view: Part<"MainUI/MainUIEquipPanel">;

  override get ui() {
    return this.view.ui;
  }

  /**
   * Pairs each slot of the layout with its content; `as const` keeps them typed as pairs.
   */
  private get sideSlots() {
    const { ui } = this;
    return [
      [ui.equipTemp1, treasure],
      [ui.equipTemp2, spirit],
      [ui.mainEquipBigItem1, mount],
      [ui.mainEquipBigItem2, hiddenWeapon],
      [ui.mainEquipBigItem3, backDecoration],
    ] as const;
  }

  override _initUI() {
    const { ui } = this;
    for (const type of EQUIP_SLOTS) {
      ui[`equip${type}`].ui.default.url = PathConfiger.getEquipItemDefIcon(type);
      this.registerSlot(`M_EquipItem${type}`, ui[`equip${type}`].ui.img_red);
    }
    ui.equipTemp1.ui.default.url = PathConfiger.getEquipItemDefIcon(PLACEHOLDER.treasure);
    ui.equipTemp2.ui.default.url = PathConfiger.getEquipItemDefIcon(PLACEHOLDER.spirit);
    for (const [slot, content] of this.sideSlots) {
      RedManager.register(content.redKey, withHomeDotLimit(slot.ui.img_red, HomeDot.Growth));
      // The lock is asked at each tap, since a module may open while the screen stays. Without a
      // `view` of its own, the content opens that of its module.
      slot.addClickListener(
        () =>
          ModuleUtil.moduleOpen(ModuleId[content.module].id) &&
          ViewManager.openByName(content.view ?? ModuleId[content.module].view),
      );
    }
    // The login data may have arrived before the main screen was built.
    if (ModelManager.EquipGemModel.equipHole) this.refresh();
    // Draws the side slots and locks now, in the same way as when the login event comes later.
    this.Login_PlayerDataFinished();
  }

  // Equipment

  equip_change() {
    this.refresh();
  }

  update_careerInfo() {
    this.refresh();
  }

  Appearance_UpdateView() {
    this.refresh();
  }

  /**
   * The page "1" of `showEquip` is the one with these slots.
   */
  protected areSlotsVisible() {
    return this.view.pageOf("showEquip") === "1";
  }

  protected drawSlots(isFirst: boolean) {
    // The first draw would make every piece look new, and an effect on a hidden page would go
    // unseen.
    const showsNews = !isFirst && this.areSlotsVisible();
    for (const type of EQUIP_SLOTS) {
      const slot = this.ui[`equip${type}`];
      const cell = BindManager.bindEquipItemCell(slot.ui.itemCell);
      const piece = ModelManager.EquipModel.getWearEquipByType(type);
      // The cell still holds the piece drawn before, so this must come before `setWearData`. An
      // emptied slot has no piece and doesn't flash.
      if (showsNews && piece && piece.uuid !== cell.equipData?.uuid) {
        this.flash(this.ui.wearEffect, slot);
        slot.play("worn");
      }
      cell.setWearData(piece);
      if (piece) cell.setAppearenceIcon();
      slot.ui.default.visible = !piece;
    }
  }

  // Side slots

  Login_PlayerDataFinished() {
    this.Collection_updateCell();
    this.WarriorSpirit_update();
    this.MountSeniorView_update();
    this.Battle_Update_HiddenWeapons();
    this.Battle_Update_BackDecoration();
    this.module_check();
  }

  /**
   * Until the role has an id, all side slots stay locked, even those of open modules.
   */
  module_check() {
    const hasRole = Boolean(ModelManager.PlayerRoleModel.roleInfo.id);
    for (const [slot, content] of this.sideSlots)
      slot.setPages({ lock: hasRole && isOpen(content) ? "open" : "locked" });
  }

  Collection_updateCell() {
    showItemInSlot(this.ui.equipTemp1, treasure.worn());
  }

  WarriorSpirit_update() {
    showItemInSlot(this.ui.equipTemp2, spirit.worn());
  }

  MountUpgradeView_updateModel() {
    this.MountSeniorView_update();
  }

  MountSeniorView_update() {
    this.showFigure(this.ui.mainEquipBigItem1, mount);
  }

  /**
   * Redraws the slot of the hidden weapon; the mount has its own handlers above.
   */
  PlayerRoleView_updateMount() {
    this.Battle_Update_HiddenWeapons();
  }

  Battle_Update_HiddenWeapons() {
    this.showFigure(this.ui.mainEquipBigItem2, hiddenWeapon);
  }

  PlayerRoleView_BackDecoration() {
    this.Battle_Update_BackDecoration();
  }

  Battle_Update_BackDecoration() {
    this.showFigure(this.ui.mainEquipBigItem3, backDecoration);
  }

  /**
   * A closed module passes undefined, so its slot shows no figure even if the model reports one as
   * worn.
   */
  private showFigure(slot: FigureSlot, content: SideSlot<WornFigure>) {
    showFigureInSlot(slot, isOpen(content) ? content.worn() : undefined);
  }
}
