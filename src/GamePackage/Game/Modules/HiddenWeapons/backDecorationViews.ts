/*
 * Gives back decorations their own window, pages and pop-ups. The window is built directly on
 * `CompanionWindow`; the others extend the hidden weapon classes and swap the model and some
 * texts. Event handlers and red dot keys are inherited and work through `getModel`.
 */
import { CompanionWindow, DynamicConfigData, ModelManager } from "#game";
import {
  HiddenWeaponsSelectView,
  HiddenWeaponsSeniorView,
  HiddenWeaponsStarUpgradeView,
  HiddenWeaponsUpgradeView,
} from "./hiddenWeaponViews";

export class BackDecorationView extends CompanionWindow {
  override _packName = "BackDecoration";
  override _compName = "BackDecorationView";
  protected readonly closeEvent = "PlayerRoleView_BackDecoration";

  getModel() {
    return ModelManager.BackDecorationModel;
  }

  getHelpType() {
    return "help_BackDecorationDesc";
  }

  getTabNames() {
    return [DynamicConfigData.Desc.BackDecoration_tab0, DynamicConfigData.Desc.BackDecoration_tab1];
  }

  /**
   * Carries the hidden weapon name because the inherited pages announce the shown name with that
   * event. Under another name it would no longer receive it.
   */
  HiddenWeaponsView_updateName(_event: string, name: string) {
    this.showName(name);
  }
}

export class BackDecorationUpgradeView extends HiddenWeaponsUpgradeView {
  override getModel() {
    return ModelManager.BackDecorationModel;
  }

  override getFullDes() {
    return DynamicConfigData.Desc.BackDecoration_desc10;
  }

  /**
   * Used by the inherited `lockNote`, which fills in the level.
   */
  override getUpDes() {
    return DynamicConfigData.Desc.BackDecoration_desc1;
  }
}

export class BackDecorationSeniorView extends HiddenWeaponsSeniorView {
  override getModel() {
    return ModelManager.BackDecorationModel;
  }
}

export class BackDecorationStarUpgradeView extends HiddenWeaponsStarUpgradeView {
  override getModel() {
    return ModelManager.BackDecorationModel;
  }
}

export class BackDecorationSelectView extends HiddenWeaponsSelectView {
  override getModel() {
    return ModelManager.BackDecorationModel;
  }
}
