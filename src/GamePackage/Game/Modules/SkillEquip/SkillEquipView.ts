import { LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  POSITIONS,
  type Raised,
  RaisedSheet,
  RedManager,
  RollTips,
  RosterBoard,
  tabPageOf,
  windowOf,
} from "#game";

/** The skills' page of the player's window. */
export class SkillEquipView extends tabPageOf("SkillEquip/SkillEquipView") {
  private board?: RosterBoard;

  override _initUI() {
    const { SkillEquipModel: model } = ModelManager;
    const { skill_equipTips, skill_tips_desc } = DynamicConfigData.Desc;
    model.openNum = POSITIONS.find((pos) => !model.isSlotOpen(pos)) ?? model.skillCount;
    const setDelays = (planId: number) => ViewManager.open("SkillPreinstallView", { planId });
    this.board = BindManager.addBind(RosterBoard, this.ui.board, {
      model,
      emptyTip: skill_equipTips,
      help: skill_tips_desc,
      bonus: () => model.getAllSkillEffect(),
      showListed: (index) => ViewManager.open("SkillUpgradeView", { skillList: this.board?.rows, index }),
      showWorn: (equipPos) => ViewManager.open("SkillUpgradeView", { skillList: model.skillEquip, equipPos }),
      share: (planId) => this.share(planId),
      setDelays: model.openNum === model.skillCount ? setDelays : undefined,
    });
    this._refresh();
    this.ctrlViewChangeEnter();
  }

  override _initEvent() {
    const { btn_autoEquip, btn_strengthAll, btn_getEquip } = this.ui;
    btn_autoEquip.addClickListener(() => ModelManager.SkillEquipModel.reqOneKeyEquip());
    btn_strengthAll.addClickListener(() => this.strengthenAll());
    btn_getEquip.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Summon_Skill, true, ModuleId.Summon_Skill.args),
    );
  }

  override _addRed() {
    RedManager.register("M_SKILL_equip", this.ui.btn_autoEquip.ui.img_red);
    RedManager.register("M_SkillStrengthAll", this.ui.btn_strengthAll.ui.img_red);
  }

  override _onActived() {
    this.board?.showPlans(false);
  }

  ctrlViewChangeEnter() {
    this.play("show");
  }

  _refresh() {
    if (!this.board) return;
    this.board.refresh();
    this.ui.btn_strengthAll.grayed = !this.board.canRaiseAny;
  }

  SkillEquip_update() {
    this._refresh();
  }

  Battle_Change_Skill() {
    this._refresh();
  }

  SkillEquip_select(_event: string, index: number) {
    this.board?.select(index);
  }

  private strengthenAll() {
    if (!this.board?.canRaiseAny) return RollTips.show(DynamicConfigData.Desc.skill_strenth_not);
    ModelManager.SkillEquipModel.reqLevelUpBatch(
      this.whileOpen((raised) => {
        if (raised.length > 0) ViewManager.open("SkillEquipBatchSuccessView", { raised });
        this._refresh();
      }),
    );
  }

  private share(planId: number) {
    const { SkillEquipModel: model } = ModelManager;
    if (ViewManager.isShow(ModuleId.Chat.view)) return;
    ModuleUtil.openModule(ModuleId.Chat, true, {
      shareSkill: model.plans[planId],
      delayList: model.getSkillDelayList(planId),
    });
  }
}

/** The skills that have risen at a stroke. */
export class SkillEquipBatchSuccessView extends windowOf("SkillEquip/SkillEquipBatchSuccessView") {
  declare _args: { raised: readonly Raised[] };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    BindManager.addBind(RaisedSheet, this.ui.win, {
      model: ModelManager.SkillEquipModel,
      raised: this._args.raised,
      close: () => this.closeView(),
    });
  }
}
