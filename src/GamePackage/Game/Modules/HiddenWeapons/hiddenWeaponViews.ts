// The pages and pop-ups of back decorations extend these, and receive the same events.
import { Dispatcher, StringUtil } from "#core";
import {
  ChooseWearerWindow,
  CompanionWindow,
  DynamicConfigData,
  LevelPage,
  LevelUpPopup,
  ModelManager,
  RollTips,
  SeniorPage,
} from "#game";

declare global {
  interface EventNames {
    HiddenWeaponsView_updateName: [name: string];
  }
}

/**
 * The level page and the senior page report the shown item's name this way, so they need no
 * reference to the window that displays it.
 */
const announceName = (name: string) => Dispatcher.dispatchEvent("HiddenWeaponsView_updateName", name);

export class HiddenWeaponsView extends CompanionWindow {
  protected readonly closeEvent = "PlayerRoleView_updateMount";

  getModel() {
    return ModelManager.HiddenWeaponsModel;
  }

  getHelpType() {
    return "help_HiddenWeaponsDesc";
  }

  getTabNames() {
    return [DynamicConfigData.Desc.HiddenWeapons_tab0, DynamicConfigData.Desc.HiddenWeapons_tab1];
  }

  HiddenWeaponsView_updateName(_event: string, name: string) {
    this.showName(name);
  }
}

/**
 * Methods named after an event handle it. A feeding reply sends both events below, since the level
 * and the item can change; a wear reply sends just `_updateModel`, as the level stays the same.
 */
export class HiddenWeaponsUpgradeView extends LevelPage {
  protected announceName = announceName;

  getModel() {
    return ModelManager.HiddenWeaponsModel;
  }

  getFullDes() {
    return DynamicConfigData.Desc.HiddenWeapons_desc10;
  }

  getUpDes() {
    return DynamicConfigData.Desc.HiddenWeapons_desc1;
  }

  HiddenWeaponsUpgradeView_update() {
    this.showLevel();
  }

  HiddenWeaponsUpgradeView_updateModel() {
    this.showItem();
  }

  /** If so, tells the player. */
  isFull() {
    const { isAtLastLevel } = this.getModel();
    if (isAtLastLevel) RollTips.show(this.getFullDes());
    return isAtLastLevel;
  }

  /**
   * At the last level the player gets the message and the result is false. The inherited `feed`
   * isn't reached, so no request goes out.
   */
  protected override feed(auto?: boolean) {
    return !this.isFull() && super.feed(auto);
  }

  protected override showItem() {
    super.showItem();
    const model = this.getModel();
    const { companion_trait: working, companion_traitWorn: waiting } = DynamicConfigData.Desc;
    // With an unlock level of 30 the text shows at level 29 and is gone at 30.
    this.ui.lockText.visible = model.level < model.getUnlock();
    // A `wornId` of 0 means that nothing is worn, which selects the waiting text.
    this.ui.txt_trait.text = model.wornId ? working : waiting;
  }

  /**
   * Has to match the key that the model's `updateRedKeys` writes, or the dot wouldn't follow the
   * model. For back decorations it is `M_BackDecoration_tab1_levelup`.
   */
  protected get levelRedKey() {
    return `${this.getModel().getRedType()}_tab1_levelup` as const;
  }

  protected get wearRedKey() {
    return `${this.getModel().getRedType()}_tab1_eq` as const;
  }

  protected traitNote(level: number) {
    return level + DynamicConfigData.Desc.HiddenWeapons_desc9;
  }

  /**
   * Returns the unlock sentence with the level filled in, then the short name of that level.
   */
  protected lockNote(level: number): [string, string] {
    return [StringUtil.format(this.getUpDes(), level), this.getModel().levelName(level)];
  }
}

export class HiddenWeaponsSeniorView extends SeniorPage {
  protected announceName = announceName;

  getModel() {
    return ModelManager.HiddenWeaponsModel;
  }

  /**
   * Heard after star and wear replies and after a change in the items for stars. Both models send
   * this event under the same name.
   */
  HiddenWeaponsSeniorView_update() {
    this.redraw();
  }

  protected get buttonTitles(): [string, string] {
    return [DynamicConfigData.Desc.HiddenWeapons_desc2, DynamicConfigData.Desc.HiddenWeapons_desc3];
  }
}

export class HiddenWeaponsStarUpgradeView extends LevelUpPopup {
  getModel() {
    return ModelManager.HiddenWeaponsModel;
  }
}

export class HiddenWeaponsSelectView extends ChooseWearerWindow {
  getModel() {
    return ModelManager.HiddenWeaponsModel;
  }

  protected get alreadyWorn() {
    return DynamicConfigData.Desc.HiddenWeapons_desc4;
  }
}
