/*
 * Shows the skills page by connecting a shared `SkillOrPetBoard` to `SkillEquipModel`. `_initUI`
 * gives the board the model, the texts and the windows to open; after that, the page mostly passes
 * things on. The methods named after events redraw the board when slots, levels or unlocked
 * modules change, and buttons send their requests through the model.
 */
import { ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  levelUpResultWindowOf,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  SkillOrPetBoard,
  SLOT_POSITIONS,
  tabPageOf,
} from "#game";

export class SkillEquipView extends tabPageOf("SkillEquip/SkillEquipView") {
  private board?: SkillOrPetBoard;

  override _initUI() {
    const { SkillEquipModel: model } = ModelManager;
    const { skill_equipTips, skill_tips_desc, skill_strenth_not } = DynamicConfigData.Desc;
    // The first locked position equals the number of open slots before it: if 3 is the first
    // locked one, slots 0 to 2 are open. `??` keeps a 0, and the full count is used only if none
    // is locked.
    model.openNum = SLOT_POSITIONS.find((pos) => !model.isSlotOpen(pos)) ?? model.skillCount;
    // Handed to the board only if all slots were open when the page was set up.
    const setDelays = (planId: number) => ViewManager.open("SkillPreinstallView", { planId });
    this.board = BindManager.addBind(SkillOrPetBoard, this.ui.board, {
      model,
      emptyTip: skill_equipTips,
      help: skill_tips_desc,
      bonus: () => model.getAllSkillEffect(),
      // `this.board` is read when the skill is tapped, by which time `addBind` has returned and
      // the field is set.
      showListed: (index) => ViewManager.open("SkillUpgradeView", { skillList: this.board?.rows, index }),
      showWorn: (equipPos) => ViewManager.open("SkillUpgradeView", { skillList: model.skillEquip, equipPos }),
      shareArgs: (planId) => ({
        shareSkill: model.plans[planId],
        delayList: model.getSkillDelayList(planId),
      }),
      shareText: "skill_share_desc",
      raiseAll: {
        button: this.ui.btn_strengthAll,
        refusal: skill_strenth_not,
        view: "SkillEquipBatchSuccessView",
      },
      setDelays: model.openNum === model.skillCount ? setDelays : undefined,
    });
    this._refresh();
    this.ctrlViewChangeEnter();
  }

  override _initEvent() {
    const { btn_autoEquip, btn_getEquip } = this.ui;
    btn_autoEquip.addClickListener(() => ModelManager.SkillEquipModel.reqOneKeyEquip());
    btn_getEquip.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Summon_Skill, true, ModuleId.Summon_Skill.args),
    );
  }

  override _addRed() {
    RedManager.register("M_SKILL_equip", this.ui.btn_autoEquip.ui.img_red);
    RedManager.register("M_SkillStrengthAll", this.ui.btn_strengthAll.ui.img_red);
  }

  override _onActived() {
    // The loadout panel is closed each time the page becomes active.
    this.board?.showPlans(false);
  }

  ctrlViewChangeEnter() {
    this.play("show");
  }

  _refresh() {
    // Does nothing as long as `_initUI` hasn't created the board.
    this.board?.refresh();
  }

  SkillEquip_update() {
    this._refresh();
  }

  Battle_Change_Skill() {
    this._refresh();
  }

  Battle_Change_SkillUp() {
    this._refresh();
  }

  /** Another slot may have been unlocked. */
  module_open() {
    this._refresh();
  }

  SkillEquip_select(_event: string, index: number) {
    this.board?.select(index);
  }
}

/**
 * All behaviour comes from the base class made for this design; the board is given this view's
 * name in `raiseAll`.
 */
export class SkillEquipBatchSuccessView extends levelUpResultWindowOf(
  "SkillEquip/SkillEquipBatchSuccessView",
) {}
