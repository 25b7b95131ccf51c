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
import * as companions from "./sideSlots";
import { WornSlotsPanel } from "./WornSlotsPanel";

declare global {
  interface Binders {
    MainUIEquipPanel: MainUIEquipPanel;
  }
}

type Companion<Worn> = companions.SideSlot<Worn>;

const isOpen = ({ module }: Companion<unknown>, tellsLock = false) =>
  ModuleUtil.moduleOpen(ModuleId[module].id, tellsLock);

/**
 * What the player wears, as shown on the home screen: ten pieces of equipment, and beside them a treasure, a spirit, a
 * mount, a hidden weapon and a back decoration.
 */
export class MainUIEquipPanel extends WornSlotsPanel {
  declare view: Part<"MainUI/MainUIEquipPanel">;

  override get ui() {
    return this.view.ui;
  }

  private get companionSlots() {
    const { ui } = this;
    return [
      [ui.equipTemp1, companions.treasure],
      [ui.equipTemp2, companions.spirit],
      [ui.mainEquipBigItem1, companions.mount],
      [ui.mainEquipBigItem2, companions.hiddenWeapon],
      [ui.mainEquipBigItem3, companions.backDecoration],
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
    for (const [slot, companion] of this.companionSlots) {
      RedManager.register(companion.redKey, withHomeDotLimit(slot.ui.img_red, HomeDot.Growth));
      slot.addClickListener(
        () =>
          isOpen(companion, true) &&
          ViewManager.openByName(companion.view ?? ModuleId[companion.module].view),
      );
    }
    // Fill the equipment panel at once: the login data may have arrived before the main screen was built.
    if (ModelManager.EquipGemModel.equipHole) this.refresh();
    this.Login_PlayerDataFinished();
  }

  // Methods for the ten pieces of equipment on the home screen

  equip_change() {
    this.refresh();
  }

  update_careerInfo() {
    this.refresh();
  }

  Appearance_UpdateView() {
    this.refresh();
  }

  protected isUp() {
    return this.view.pageOf("showEquip") === "1";
  }

  protected drawSlots(isFirst: boolean) {
    const showsNews = !isFirst && this.isUp();
    for (const type of EQUIP_SLOTS) {
      const slot = this.ui[`equip${type}`];
      const cell = BindManager.bindEquipItemCell(slot.ui.itemCell);
      const piece = ModelManager.EquipModel.getWearEquipByType(type);
      if (showsNews && piece && piece.uuid !== cell.equipData?.uuid) {
        this.flash(this.ui.wearEffect, slot);
        slot.play("worn");
      }
      cell.setWearData(piece);
      if (piece) cell.setAppearenceIcon();
      slot.ui.default.visible = !piece;
    }
  }

  // Methods for the five companions beside the equipment on the home screen

  Login_PlayerDataFinished() {
    this.Collection_updateCell();
    this.WarriorSpirit_update();
    this.MountSeniorView_update();
    this.Battle_Update_HiddenWeapons();
    this.Battle_Update_BackDecoration();
    this.module_check();
  }

  module_check() {
    const hasRole = Boolean(ModelManager.PlayerRoleModel.roleInfo.id);
    for (const [slot, companion] of this.companionSlots)
      slot.setPages({ lock: hasRole && isOpen(companion) ? "open" : "locked" });
  }

  Collection_updateCell() {
    showItemInSlot(this.ui.equipTemp1, companions.treasure.worn());
  }

  WarriorSpirit_update() {
    showItemInSlot(this.ui.equipTemp2, companions.spirit.worn());
  }

  MountUpgradeView_updateModel() {
    this.MountSeniorView_update();
  }

  MountSeniorView_update() {
    this.showCompanion(this.ui.mainEquipBigItem1, companions.mount);
  }

  PlayerRoleView_updateMount() {
    this.Battle_Update_HiddenWeapons();
  }

  Battle_Update_HiddenWeapons() {
    this.showCompanion(this.ui.mainEquipBigItem2, companions.hiddenWeapon);
  }

  PlayerRoleView_BackDecoration() {
    this.Battle_Update_BackDecoration();
  }

  Battle_Update_BackDecoration() {
    this.showCompanion(this.ui.mainEquipBigItem3, companions.backDecoration);
  }

  private showCompanion(slot: FigureSlot, companion: Companion<WornFigure>) {
    showFigureInSlot(slot, isOpen(companion) ? companion.worn() : undefined);
  }
}
