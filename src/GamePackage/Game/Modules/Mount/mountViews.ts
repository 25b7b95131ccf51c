/*
 * Fits the shared companion windows and pages to mounts: the classes give their bases the mount
 * model, texts and red dot keys. Methods named after events redraw a page when the model
 * dispatches them. Names travel the other way: a page calls `announceName`, and MountView, which
 * listens for that event, shows the name above its pages.
 */
import { Dispatcher, StringUtil } from "#core";
import {
  ChooseWearerWindow,
  CompanionWindow,
  DynamicConfigData,
  ErrorCode,
  LevelPage,
  LevelUpPopup,
  ModelManager,
  RollTips,
  SeniorPage,
  startGuideOnce,
} from "#game";
import type { UIButton } from "#uikit";

declare global {
  interface EventNames {
    MountView_updateName: [name: string];
  }
}

const STARS_OF_A_CLASS = 10;

const announceName = (name: string) => Dispatcher.dispatchEvent("MountView_updateName", name);

/**
 * Takes just the two buttons, so that the ordinary and the senior page can both pass their `ui`.
 */
function setRidingTitles({ btn_use, btn_cancel }: Record<"btn_use" | "btn_cancel", UIButton>) {
  btn_use.text = DynamicConfigData.Desc.Mount_ride;
  btn_cancel.text = DynamicConfigData.Desc.Mount_dismount;
}

export class MountView extends CompanionWindow {
  override _packName = "Mount";
  override _compName = "MountView";
  protected readonly closeEvent = "PlayerRoleView_updateMount";

  override _initUI() {
    super._initUI();
    startGuideOnce("mount");
  }

  getModel() {
    return ModelManager.MountModel;
  }

  getHelpType() {
    return "help_MountDesc";
  }

  getTabNames() {
    const { Mount_tab0, Mount_tab1, Mount_tab2 } = DynamicConfigData.Desc;
    return [Mount_tab0, Mount_tab1, Mount_tab2];
  }

  MountView_updateName(_event: string, name: string) {
    this.showName(name);
  }
}

export class MountUpgradeView extends LevelPage {
  protected readonly levelRedKey = "M_MOUNT_tab1_eq";
  protected readonly wearRedKey = "M_MOUNT_tab1_ride";
  protected announceName = announceName;

  override _initUI() {
    setRidingTitles(this.ui);
    super._initUI();
  }

  getModel() {
    return ModelManager.MountModel;
  }

  /** At the highest level, don't show where to get more feed. */
  protected override feed(auto?: boolean) {
    // Comes before `super.feed`, which would open the window about missing items if there is no
    // feed. False tells the caller that nothing was fed.
    if (!this.getModel().isAtLastLevel) return super.feed(auto);
    RollTips.show(DynamicConfigData.ErrorCodeDict[ErrorCode.Mount_MountLevelMax].desc);
    return false;
  }

  MountUpgradeView_update() {
    this.showLevel();
  }

  /**
   * Redraws the mount rather than the level. `reqLevelUp` dispatches both events, as a new level
   * may also unlock a mount.
   */
  MountUpgradeView_updateModel() {
    this.showItem();
  }

  protected override showLevel() {
    super.showLevel();
    // The model's level must have a table row, or reading `star` throws.
    const { star } = DynamicConfigData.t_MountLevel[this.getModel().level];
    // Lights the first `star` of the ten cells: with 3, those at index 0 to 2 are lit and the
    // other seven dark.
    this.ui.star.fill(Array.from({ length: STARS_OF_A_CLASS }), (cell, _, index) =>
      cell.setPages({ c1: index < star ? "lit" : "dark" }),
    );
  }

  protected traitNote(level: number) {
    return this.getModel().levelName(level);
  }

  /**
   * Names the same level in two ways, first by class and star, then by class alone.
   */
  protected lockNote(level: number): [string, string] {
    const { Mount_desc6, Mount_desc9 } = DynamicConfigData.Desc;
    const row = DynamicConfigData.t_MountLevel[level];
    return [StringUtil.format(Mount_desc6, row.class, row.star), StringUtil.format(Mount_desc9, row.class)];
  }
}

export class MountSeniorView extends SeniorPage {
  protected announceName = announceName;

  override _initUI() {
    setRidingTitles(this.ui);
    super._initUI();
  }

  getModel() {
    return ModelManager.MountModel;
  }

  MountSeniorView_update() {
    this.redraw();
  }

  protected get buttonTitles(): [string, string] {
    return [DynamicConfigData.Desc.Mount_desc2, DynamicConfigData.Desc.Mount_desc3];
  }
}

export class MountStarUpgradeView extends LevelUpPopup {
  getModel() {
    return ModelManager.MountModel;
  }
}

export class MountSelectView extends ChooseWearerWindow {
  getModel() {
    return ModelManager.MountModel;
  }

  protected get alreadyWorn() {
    return DynamicConfigData.Desc.Mount_desc4;
  }
}
