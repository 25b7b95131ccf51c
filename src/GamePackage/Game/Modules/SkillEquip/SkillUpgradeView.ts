import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  CodeType,
  DynamicConfigData,
  describeSkill,
  ModelManager,
  ModuleId,
  ModuleUtil,
  qualityWord,
  RollTips,
  type Slots,
  showFragment,
  showFragmentBar,
  windowOf,
} from "#game";
import type { Scroll } from "./SkillEquipModel";

declare global {
  interface EventNames {
    /** No slot is free for this skill of the list. */
    SkillEquip_select: [index: number, itemId: number];
  }
}

/** A skill to page to; one that was reached through its slot has a position. */
interface Page {
  id: number;
  pos?: number;
}

/** Past this level, a level adds a fifth of the usual damage. */
const STEEP_LEVELS = 100;

export function describeScroll(skill: Tables["t_skill"], level: number) {
  const beyond = skill.initialDamage > 0 ? Math.max(0, level - STEEP_LEVELS) : 0;
  return describeSkill(skill, level - beyond + beyond / 5);
}

/** One skill with all that is known of it, to wear and to raise. */
export class SkillUpgradeView extends windowOf("SkillEquip/SkillUpgradeView") {
  declare _args: {
    skillList?: readonly Page[] | Slots;
    index?: number;
    equipPos?: number;
    /** Shown if there is no list. */
    config?: Scroll;
    /** In place of the player's own. */
    level?: number;
    isTips?: boolean;
    isShare?: boolean;
  };
  override _rootDepth = LayerDepth.Tips;
  private pages: readonly Page[] = [];
  private index = 0;

  override _initUI() {
    const { skillList, config, index, equipPos } = this._args;
    const { btn_left, btn_right } = this.ui;
    btn_left.visible = btn_right.visible = skillList !== undefined;
    if (skillList) {
      this.pages = Object.values(skillList);
      this.index = index ?? this.pages.findIndex(({ pos }) => pos === equipPos);
    } else if (config) this.pages = [config];
    this.SkillLevelUp_Success();
  }

  override _initEvent() {
    const { btn_left, btn_right, btn_equip, btn_strenth, btn_get } = this.ui;
    btn_left.addClickListener(() => this.leaf(-1));
    btn_right.addClickListener(() => this.leaf(1));
    btn_equip.addClickListener(() => this.equip());
    btn_strenth.addClickListener(() => this.strengthen());
    btn_get.addClickListener(() => {
      ModuleUtil.openModule(ModuleId.Summon);
      this.closeView();
    });
  }

  SkillLevelUp_Success() {
    this.showButtons();
    this.showFigures();
    this.showFragments();
  }

  private get page() {
    return this.pages[this.index];
  }

  private get scroll() {
    return ModelManager.SkillEquipModel.getSkillConfig(this.page.id);
  }

  private get isOwned() {
    return ModelManager.SkillEquipModel.levelOf(this.page.id) > 0;
  }

  private get isWorn() {
    return ModelManager.SkillEquipModel.positionOf(this.page.id) !== undefined;
  }

  /** 0 for a skill that isn't owned. */
  private get level() {
    return this._args.level ?? ModelManager.SkillEquipModel.levelOf(this.page.id);
  }

  private leaf(by: number) {
    this.index = (this.index + by + this.pages.length) % this.pages.length;
    this.SkillLevelUp_Success();
  }

  private showButtons() {
    const { scroll, isOwned } = this;
    const { btn_equip, btn_strenth, txt_belong } = this.ui;
    const { descAuto323: takeOff, skill_equip: putOn } = DynamicConfigData.Desc;
    const isOnlyShown = isOwned ? this._args.isTips || this._args.isShare : scroll.specialSign !== "";
    const isInSlot = this.page.pos !== undefined;
    this.turn({
      state: isOnlyShown ? "shown" : isOwned ? "owned" : "missing",
      activity: scroll.specialSign ? "yes" : "no",
    });
    txt_belong.text = scroll.specialSign;
    btn_equip.text = isInSlot ? takeOff : putOn;
    btn_equip.grayed = !isInSlot && (!isOwned || this.isWorn);
    btn_strenth.grayed = !isOwned || !ModelManager.SkillEquipModel.canRise(scroll, this.level);
  }

  private showFigures() {
    const { Desc, t_skill } = DynamicConfigData;
    const { scroll, ui } = this;
    const { itemCell, txt_name, txt_quality, txt_level } = ui.head.ui;
    const skill = t_skill[scroll.skill];
    const level = Math.max(this.level, 1);
    const bonus = ModelManager.SkillEquipModel.getSkillEffectById(scroll.id, level);
    showFragment(itemCell, scroll.itemId);
    txt_name.text = skill.skillName;
    txt_quality.text = qualityWord(scroll.quality);
    txt_level.text = StringUtil.format(Desc.equip_lv, level);
    ui.txt_effect.text = Desc.skill_attr_desc;
    ui.txt_effectValue.text = `+${AttrbuteConfiger.getAttrShowStr(...bonus)}`;
    ui.coolTime.text = skill.coolDown / 1000 + Desc.common_second;
    ui.text_desc.text = describeScroll(skill, level);
  }

  private showFragments() {
    const { pg_exp } = this.ui.head.ui;
    pg_exp.visible = !this._args.isShare;
    showFragmentBar(pg_exp, ModelManager.SkillEquipModel, this.scroll, this.level);
  }

  private equip() {
    const { SkillEquipModel: model } = ModelManager;
    const { skill_notget, common_skill_hadEquip } = DynamicConfigData.Desc;
    const { id, pos } = this.page;
    const done = this.whileOpen(() => this.closeView());
    if (!this.isOwned) return RollTips.show(skill_notget);
    if (pos !== undefined) return model.reqSkillEquip(0, pos, done);
    if (this.isWorn) return RollTips.show(common_skill_hadEquip);
    if (model.getFreeSkillPos() >= 0) return model.reqSkillEquip(id, model.getFreeSkillPos(), done);
    const { index, scroll } = this;
    this.closeView();
    Dispatcher.dispatchEvent("SkillEquip_select", index, scroll.itemId);
  }

  private strengthen() {
    const { SkillEquipModel: model, PlayerModel } = ModelManager;
    const { skill_notget, common_maxlevel, skill_strenth_sucess } = DynamicConfigData.Desc;
    const amount = model.nextCost(this.scroll, this.level);
    if (!this.isOwned) return RollTips.show(skill_notget);
    if (amount === undefined) return RollTips.show(common_maxlevel);
    if (!PlayerModel.isCostEnough([{ type: CodeType.ITEM, code: this.scroll.itemId, amount }])) return;
    const rejoice = this.whileOpen(() => this.ui.head.play("raised"));
    model.reqLevelUp(this.scroll.id, () => {
      Dispatcher.dispatchEvent("SkillLevelUp_Success");
      Dispatcher.dispatchEvent("SkillEquip_update");
      RollTips.show(skill_strenth_sucess);
      rejoice();
    });
  }
}
