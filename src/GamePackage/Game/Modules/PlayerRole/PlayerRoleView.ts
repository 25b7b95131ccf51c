/*
 * Shows the hero who fights, with stage, level, skills, attributes and the buttons to related
 * features. Nothing is kept here but the poses: each drawing method reads the models afresh, so it
 * can be called at any time and in any order. The methods that share their name with a dispatched
 * event redraw just the part which that event concerns, and `_initUI` calls them once for the
 * first drawing.
 */
import { ViewManager } from "#core";
import {
  AttrRow,
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PathConfiger,
  RedManager,
  tabPageOf,
} from "#game";
import { RoleStatus } from "./heroStages";
import { Poses, showHero, showLevel, showStage } from "./heroWidgets";
import { RoleSkillBlock } from "./RoleSkillBlock";

/**
 * One row joins a button to its module, its red dot and the arguments for opening it. Clicks, red
 * dots and locks all loop over this table, so a new row gets all three.
 */
const FEATURE_BUTTONS = [
  { button: "equip1", module: ModuleId.Equip, red: "V_Equip_1", args: { type: 1 } },
  { button: "equip2", module: ModuleId.Equip, red: "V_Equip_2", args: { type: 2 } },
  { button: "mount", module: ModuleId.Mount, red: "M_MOUNT", args: {} },
  { button: "weapon", module: ModuleId.HiddenWeapons, red: "M_HiddenWeapons", args: {} },
] as const;

/** The hero who fights. */
export class PlayerRoleView extends tabPageOf("PlayerRole/PlayerRoleView") {
  private readonly poses = new Poses();

  override _initUI() {
    this.role_updateRoleInfo();
    this.roleAttrs_change();
    this.PlayerRoleView_updateMount();
    this.ctrlViewChangeEnter();
  }

  override _initEvent() {
    const { ui } = this;
    for (const { button, module, args } of FEATURE_BUTTONS)
      ui[button].addClickListener(() => ModuleUtil.openModule(module, true, args));
    ui.btn_upgrade.addClickListener(() => {
      if (ModuleUtil.moduleOpen(ModuleId.PlayerRole.id)) ViewManager.open("PlayerUpgradeView");
    });
    // Toggles between the two pages; any page other than "skills" leads to "skills".
    ui.btn_change.addSingleTapListener(() =>
      this.setPages({ skillctr: this.pageOf("skillctr") === "skills" ? "attributes" : "skills" }),
    );
    ui.attributes.ui.list_attr.setArrow({ bottomArrowp: ui.attributes.ui.more });
    ui.roleBg.addClickListener(() => this.poses.showNextOn(BindManager.bindFigureStage(ui.roleBg).figure));
    this.view?.addClickListener(() => this.skills.hideTips());
  }

  override _addRed() {
    for (const { button, red } of FEATURE_BUTTONS) RedManager.register(red, this.ui[button].ui.img_red);
    RedManager.register("M_ROLE_UPGRADE", this.ui.btn_upgrade.ui.img_red);
  }

  ctrlViewChangeEnter() {
    this.play("show");
  }

  /**
   * Redraws whatever depends on the fighting hero, including the lock of the upgrade button.
   */
  role_updateRoleInfo() {
    const { PlayerRoleModel: model } = ModelManager;
    const hero = DynamicConfigData.t_Hero[model.roleInfo.id];
    showHero(this.ui.roleBg, hero);
    showStage(this.ui.stage, model.getRoleStage(hero.id));
    showLevel(this.ui.levelRow, hero.id, model.getRoleLevelStatus(hero.id) === RoleStatus.Complete);
    this.skills.setData(hero, true);
    this.setPages({ upgrade: ModuleUtil.isOpen(ModuleId.PlayerRole.id) ? "open" : "locked" });
  }

  /**
   * The model dispatches this event alone when the server sends a new or changed hero, so without
   * this method the page would keep the old level and stage.
   */
  PlayerUpgradeView_update() {
    this.role_updateRoleInfo();
  }

  /**
   * Lists the attributes whose `show` is 0, in ascending `sort`. An attribute that the server
   * hasn't sent appears as 0.
   */
  roleAttrs_change() {
    const listed = Object.values(DynamicConfigData.t_AttEnum)
      .filter(({ show }) => show === 0)
      .sort((a, b) => a.sort - b.sort);
    AttrRow.fill(
      this.ui.attributes.ui.list_attr,
      listed.map(({ att: id }) => ({ id, value: ModelManager.PlayerRoleModel.getAttrValue(id) })),
    );
  }

  PlayerRoleView_updateMount() {
    const { ui } = this;
    const companions = [
      [ui.mount, ModelManager.MountModel, "mount"],
      [ui.weapon, ModelManager.HiddenWeaponsModel, "hiddenWeapon"],
    ] as const;
    // If nothing is worn, `wornId` finds no entry and the icon falls back to the general one named
    // in the third column.
    for (const [button, model, empty] of companions)
      button.icon = PathConfiger.getBaseItemIcon(model.getModelConfigs()[model.wornId]?.icon ?? empty);
    // The locks are set here too, for equipment as well as for the two companions. That is why
    // `module_open` has to call this method.
    for (const { button, module } of FEATURE_BUTTONS)
      ui[button].setPages({ lock: ModuleUtil.isOpen(module.id) ? "open" : "locked" });
  }

  module_open() {
    this.role_updateRoleInfo();
    this.PlayerRoleView_updateMount();
  }

  private get skills() {
    return BindManager.addBind(RoleSkillBlock, this.ui.skill);
  }
}
