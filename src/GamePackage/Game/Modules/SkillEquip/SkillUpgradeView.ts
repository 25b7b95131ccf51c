/*
 * Shows one skill at a time in a window with page buttons and buttons to equip, strengthen or get
 * it. The pager holds the current row and its owned level, and does the equipping and raising.
 * `SkillLevelUp_Success` redraws everything from the pager, both at the start and after a page
 * change. It bears the name of the event that `strengthen` dispatches, so the two names belong
 * together.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  DynamicConfigData,
  describeSkill,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type PagerArgs,
  qualityName,
  type RosterList,
  SkillOrPetPager,
  showFragment,
  showFragmentBar,
  windowOf,
} from "#game";
import type { SkillRow } from "./SkillEquipModel";

/**
 * This file is a module, so the event must be declared globally to merge into the shared
 * `EventNames`.
 */
declare global {
  interface EventNames {
    /** The player equips a skill but no slot is free, so the page lets them choose the slot to replace. */
    SkillEquip_select: [index: number, itemId: number];
  }
}

/** Only for the description: in a fight, all levels add the same damage. */
const LAST_STEEP_LEVEL = 100;

/**
 * Counts only a fifth of each level above 100, if the skill has initial damage: level 150 is 50
 * beyond, so it is described as 100 + 10 = 110. The result can be a fraction, as 103 gives 100.6.
 * Other skills are described at their plain level.
 */
export function describeSkillAtLevel(skill: Tables["t_skill"], level: number) {
  const beyond = skill.initialDamage > 0 ? Math.max(0, level - LAST_STEEP_LEVEL) : 0;
  return describeSkill(skill, level - beyond + beyond / 5);
}

export class SkillUpgradeView extends windowOf("SkillEquip/SkillUpgradeView") {
  /**
   * `level`, if given, is shown instead of the player's own, as for a shared skill.
   */
  declare _args: PagerArgs<SkillRow> & { skillList?: RosterList };
  override _rootDepth = LayerDepth.Tips;
  declare private pager: SkillOrPetPager<SkillRow>;

  override _initUI() {
    const { ui, _args: args } = this;
    const { skill_notget: missing, skill_strenth_sucess: raised } = DynamicConfigData.Desc;
    const close = this.whileOpen(() => this.closeView());
    // Must exist before the page buttons are bound and before the first drawing, which reads its
    // row and level.
    this.pager = new SkillOrPetPager(ModelManager.SkillEquipModel, args.skillList, args, { missing, raised });
    this.pager.bindPageButtons(ui, () => this.SkillLevelUp_Success());
    ui.head.ui.pg_exp.visible = !args.isShare;
    const { btn_equip, btn_strenth, btn_get } = ui.foot.ui;
    btn_equip.addClickListener(() => this.pager.equip(close, "SkillEquip_select"));
    btn_strenth.addClickListener(() => this.strengthen());
    btn_get.addClickListener(() => {
      ModuleUtil.openModule(ModuleId.Summon);
      this.closeView();
    });
    this.SkillLevelUp_Success();
  }

  /**
   * Two levels are at work: `owned` decides which buttons fit, and `level` is what the details and
   * the bar show. They differ only if the arguments bring a level.
   */
  SkillLevelUp_Success() {
    const { row: skillRow, level: owned } = this.pager;
    const { isTips, isShare, level = owned } = this._args;
    // An owned skill is merely shown in tips or when shared; for a missing one `specialSign`
    // decides. So a skill at level 12 opened with `isShare` gets the page "shown", and without
    // `isShare` and `isTips` the page "owned".
    const isOnlyShown = owned ? isTips || isShare : skillRow.specialSign !== "";
    this.ui.foot.setPages({ state: isOnlyShown ? "shown" : owned ? "owned" : "missing" });
    this.setPages({ activity: skillRow.specialSign ? "yes" : "no" });
    this.ui.txt_belong.text = skillRow.specialSign;
    this.pager.showButtons(this.ui.foot.ui);
    // A missing skill has level 0 but is detailed as if at level 1. The bar below gets the level
    // unchanged.
    this.showDetails(skillRow, Math.max(level, 1));
    showFragmentBar(this.ui.head.ui.pg_exp, ModelManager.SkillEquipModel, skillRow, level);
  }

  /**
   * Expects a level of at least 1, which the caller ensures. The bonus is looked up by the row's
   * `id`, but name, cooldown and description by its `skill`.
   */
  private showDetails(skillRow: SkillRow, level: number) {
    const { Desc, t_skill } = DynamicConfigData;
    const { ui } = this;
    const { itemCell, txt_name, txt_quality, txt_level } = ui.head.ui;
    const skill = t_skill[skillRow.skill];

    const bonus = ModelManager.SkillEquipModel.getSkillEffectById(skillRow.id, level);
    showFragment(itemCell, skillRow.itemId);
    txt_name.text = skill.skillName;
    txt_quality.text = qualityName(skillRow.quality);
    txt_level.text = StringUtil.format(Desc.equip_lv, level);
    ui.txt_effect.text = Desc.skill_attr_desc;
    ui.txt_effectValue.text = `+${AttrbuteConfiger.getAttrShowStr(...bonus)}`;
    ui.coolTime.text = skill.coolDown / 1000 + Desc.common_second;
    ui.text_desc.text = describeSkillAtLevel(skill, level);
  }

  /**
   * Only the animation is bound to this window through `whileOpen`. The two events are dispatched
   * whenever the pager runs the callback, so that listeners elsewhere learn of the new level too.
   */
  private strengthen() {
    const playSuccess = this.whileOpen(() => this.ui.head.play("raised"));
    this.pager.raise(() => {
      Dispatcher.dispatchEvent("SkillLevelUp_Success");
      Dispatcher.dispatchEvent("SkillEquip_update");
      playSuccess();
    });
  }
}
